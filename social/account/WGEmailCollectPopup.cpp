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

using This = WGEmailCollectPopup;
using Manager = WGEmailCollectManager;
static const auto described = Describe<This, Component>("WGEmailCollectPopup")
                                  .Required("submitGroup", &This::submitGroup)
                                  .Required("input", &This::input)
                                  .Required("submitButton", &This::submitButton)
                                  .Required("rewardSubmitLabel", &This::rewardSubmitLabel)
                                  .Required("collectGroup", &This::collectGroup)
                                  .Required("collectButton", &This::collectButton)
                                  .Required("rewardCollectLabel", &This::rewardCollectLabel)
                                  .Field("coinsAnim", &This::coinsAnim);

void This::OnCreated() {
  input->changed.Add(this, &This::OnValueChanged_Input);
  submitButton->clicked.Add(this, &This::OnClick_SubmitButton);
  collectButton->clicked.Add(this, &This::OnClick_CollectButton);
}

void This::OnEnabled() {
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

void This::OnDisabled() {
  if (Manager* const manager = Manager::Instance()) manager->HandleResponded();
}

void This::ShowStep() {
  submitGroup->SetActive(!Manager::RewardOwed());
  collectGroup->SetActive(Manager::RewardOwed());
}

void This::OnValueChanged_Input(const std::string& value) {
  userEmail = isValidEmail(value) ? value : "";
  submitButton->SetInteractable(!userEmail.empty());
}

void This::OnClick_SubmitButton() {
  if (userEmail.empty()) return;
  App::Player()->email = std::exchange(userEmail, {});
  Manager::SetRewardOwed(true);
  App::Player()->SaveState();
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();
  ShowStep();
}

void This::OnClick_CollectButton() {
  if (!Manager::RewardOwed()) return;
  Manager::SetRewardOwed(false);
  collectButton->SetInteractable(false);
  const Decimal reward = App::getGameEcon()->emailCollectReward;
  CurrencyController::CreditBalance(reward, "Email Collection");
  if (!coinsAnim) return OnCoinsAnimFinished();
  const Decimal balance = CurrencyController::GetBalance();
  coinsAnim->Set(balance - reward);
  coinsAnim->SetCoinStartPosition(rewardCollectLabel->object()->parent()->worldPosition());
  coinsAnim->OnCompleteCallback = Action(this, &This::OnCoinsAnimFinished);
  coinsAnim->Play(balance - reward, balance);
}

void This::OnCoinsAnimFinished() {
  KVQWindow::CloseWindow(object());
}
