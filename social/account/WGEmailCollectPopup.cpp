#include "social/account/WGEmailCollectPopup.h"

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"
#include "social/account/WGEmailCollectManager.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGEmailCollectPopup, Component) {
  REQUIRED(submitGroup, input, submitButton, rewardSubmitLabel, collectGroup, collectButton,
           rewardCollectLabel);
  FIELDS(coinsAnim);
}

void WGEmailCollectPopup::OnCreated() {
  input->changed.Add(this, &WGEmailCollectPopup::OnValueChanged_Input);
  submitButton->clicked.Add(this, &WGEmailCollectPopup::OnClick_SubmitButton);
  collectButton->clicked.Add(this, &WGEmailCollectPopup::OnClick_CollectButton);
}

void WGEmailCollectPopup::OnEnabled() {
  const GameEcon& econ = *App::getGameEcon();
  const std::string reward = AmountText(econ.emailCollectReward);
  rewardSubmitLabel->SetText(
      Format(Localization::Localize(
                 "wgemailcollectpopup_default",
                 "Get special bonuses and updates via email!\nGet {0} coins instantly!"),
             reward));
  rewardCollectLabel->SetText(reward);
  OnValueChanged_Input("");
  collectButton->SetInteractable(true);
  ShowStep();
}

void WGEmailCollectPopup::OnDisabled() {
  if (WGEmailCollectManager* const manager = WGEmailCollectManager::Instance())
    manager->HandleResponded();
}

void WGEmailCollectPopup::ShowStep() {
  submitGroup->SetActive(!WGEmailCollectManager::RewardOwed());
  collectGroup->SetActive(WGEmailCollectManager::RewardOwed());
}

void WGEmailCollectPopup::OnValueChanged_Input(const std::string& value) {
  userEmail = isValidEmail(value) ? value : "";
  submitButton->SetInteractable(!userEmail.empty());
}

void WGEmailCollectPopup::OnClick_SubmitButton() {
  if (userEmail.empty()) return;
  App::Player()->email = std::exchange(userEmail, {});
  WGEmailCollectManager::SetRewardOwed(true);
  App::Player()->SaveState();
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();
  ShowStep();
}

void WGEmailCollectPopup::OnClick_CollectButton() {
  if (!WGEmailCollectManager::RewardOwed()) return;
  WGEmailCollectManager::SetRewardOwed(false);
  collectButton->SetInteractable(false);
  const Decimal reward = App::getGameEcon()->emailCollectReward;
  CurrencyController::CreditBalance(reward, "Email Collection");
  if (!coinsAnim) return OnCoinsAnimFinished();
  const Decimal balance = CurrencyController::GetBalance();
  coinsAnim->Set(balance - reward);
  coinsAnim->SetCoinStartPosition(rewardCollectLabel->object()->parent()->worldPosition());
  coinsAnim->OnCompleteCallback = Action(this, &WGEmailCollectPopup::OnCoinsAnimFinished);
  coinsAnim->Play(balance - reward, balance);
}

void WGEmailCollectPopup::OnCoinsAnimFinished() {
  KVQWindow::CloseWindow(object());
}
