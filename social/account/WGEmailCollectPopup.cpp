/*
 * Trades an e-mail address for coins in two steps. Submitting stores the address, records the
 * prize in Winnings and saves; collecting hands the prize over, plays the gain and closes the
 * window. Which step is shown depends on Winnings and not on a field of the window, so ShowStep
 * has to run after the prize is recorded. Disabling the window tells the manager, which starts the
 * pause before the next offer.
 */
#include "social/account/WGEmailCollectPopup.h"

#include "app/App.h"
#include "app/due/Winnings.h"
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

static constexpr std::string_view kEmailPrize = WGEmailCollectManager::kPrize;

static void OweForEmail() {
  // ShowStep and the collect button look the prize up by this id, so all of them must use the same
  // key.
  Winnings::Keep({.id = std::string(kEmailPrize),
                  .wonIn = Localization::Localize("thank_you_e_upper", "THANK YOU!"),
                  .source = "Email Collection",
                  .things = {{"credits", App::getGameEcon()->emailCollectReward}},
                  .once = std::string(kEmailPrize)});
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
  // Begins with no address held, which locks the submit button until the field reports a valid
  // one.
  OnValueChanged_Input("");
  collectButton->SetInteractable(true);
  ShowStep();
}

void WGEmailCollectPopup::OnDisabled() {
  if (WGEmailCollectManager* const manager = WGEmailCollectManager::Instance())
    manager->HandleResponded();
}

void WGEmailCollectPopup::ShowStep() {
  // If the prize is still waiting when the window is enabled, the player comes straight to the
  // collect step.
  const bool won = Winnings::Find(kEmailPrize).has_value();
  submitGroup->SetActive(!won);
  collectGroup->SetActive(won);
}

void WGEmailCollectPopup::OnValueChanged_Input(const std::string& value) {
  userEmail = isValidEmail(value) ? value : "";
  submitButton->SetInteractable(!userEmail.empty());
}

void WGEmailCollectPopup::OnClick_SubmitButton() {
  if (userEmail.empty()) return;
  // The exchange empties userEmail, so a second tap ends at the check above and records no second
  // prize.
  App::Player()->email = std::exchange(userEmail, {});
  OweForEmail();
  // Address and prize are both in place before the save and the flush; the flush is requested only
  // if the server can be reached.
  App::Player()->SaveState();
  if (App::ApiRequester()->Reachable()) ServerHandler::Instance()->RequestDataFlush();
  ShowStep();
}

void WGEmailCollectPopup::OnClick_CollectButton() {
  // Taken before the prize is given, since the gain is the difference: 1000 before and 1500 after
  // plays 500.
  const Decimal before = CurrencyController::GetBalance();
  // If nothing was given, the window stays open with its button still active.
  if (!Winnings::Give(kEmailPrize)) return;
  collectButton->SetInteractable(false);
  // Without an animation nothing would call back later, so the window is closed at once.
  if (!coinsAnim) return OnCoinsAnimFinished();
  coinsAnim->PlayGain(CurrencyController::GetBalance() - before,
                      {this, &WGEmailCollectPopup::OnCoinsAnimFinished},
                      rewardCollectLabel->object()->parent());
}

void WGEmailCollectPopup::OnCoinsAnimFinished() {
  KVQWindow::CloseWindow(object());
}
