/*
 * Shows the prize that was won, pays it when the player taps to collect, and plays the gains
 * before closing. UpdateUI() fills the window each time it is enabled. The tap reads what is owed,
 * pays it and starts ShowPrize(); the end of the golden currency animation then closes the window.
 */
#include "events/levelchallenge/WGLevelChallengeCompletePopup.h"

#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "ui/audio/Play.h"

DESCRIBE(WGLevelChallengeCompletePopup, EventPopup) {
  REQUIRED(collectButton, coinsAnimControl, goldenCurrencyAnimControl, coinsRewardText,
           goldenCurrencyRewardText, windowGroup);
}

void WGLevelChallengeCompletePopup::OnCreated() {
  collectButton->clicked.Add(this, &WGLevelChallengeCompletePopup::OnClick_Collect);
  windowGroup->SetActive(false);
}

void WGLevelChallengeCompletePopup::UpdateUI() {
  coinsRewardText->SetText(LevelChallengeHandler::Reward.Shown());
  goldenCurrencyRewardText->SetText(LevelChallengeHandler::RewardGoldenCurrency.Shown());
  windowGroup->SetActive(true);
  PlaySound("GoalReached");
}

void WGLevelChallengeCompletePopup::OnClick_Collect() {
  // Switched off before any check, so a second tap cannot start another payment.
  collectButton->SetInteractable(false);
  if (window().busy()) return;
  // The prize is checked again at the tap, as the state may have changed since the window opened.
  // If nothing is due, it closes without paying.
  if (!LevelChallengeHandler::Instance ||
      !LevelChallengeHandler::Instance->IsRewardReadyToCollect())
    return window().Close();
  window().Hold(true);

  // The amounts are copied before paying, because Owes() returns an empty prize once the challenge
  // is marked as completed.
  const WonPrize prize = LevelChallengeHandler::Instance->Owes();
  LevelChallengeHandler::Instance->PayWhatItOwes();
  StartRoutine(ShowPrize(prize.AmountOf("credits"), prize.AmountOf("golden_plain")));
}

Routine WGLevelChallengeCompletePopup::ShowPrize(Decimal curr_reward,
                                                 Decimal curr_goldencurr_reward) {
  // The second animation starts 1.1 seconds after the coins, and only that one has a callback. The
  // window therefore closes by its end, not by that of the coins.
  coinsAnimControl->PlayGain(curr_reward, {}, coinsRewardText->object()->parent());
  co_await Seconds(1.1);
  goldenCurrencyAnimControl->PlayGain(
      curr_goldencurr_reward, {this, &WGLevelChallengeCompletePopup::OnGoldenCurrencyAnimFinished});
}

void WGLevelChallengeCompletePopup::OnGoldenCurrencyAnimFinished() {
  StopAllRoutines();
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
  window().Close();
}
