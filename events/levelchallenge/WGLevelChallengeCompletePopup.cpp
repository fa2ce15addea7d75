#include "events/levelchallenge/WGLevelChallengeCompletePopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "ui/audio/Play.h"

DESCRIBE(WGLevelChallengeCompletePopup, Component) {
  REQUIRED(collectButton, coinsAnimControl, goldenCurrencyAnimControl);
  FIELDS(coinsRewardText, goldenCurrencyRewardText, windowGroup);
}

void WGLevelChallengeCompletePopup::OnCreated() {
  collectButton->clicked.Add(this, &WGLevelChallengeCompletePopup::OnClick_Collect);
  if (windowGroup) windowGroup->SetActive(false);
}

void WGLevelChallengeCompletePopup::UpdateUI() {
  if (coinsRewardText) coinsRewardText->SetText(LevelChallengeHandler::Reward.Shown());
  if (goldenCurrencyRewardText)
    goldenCurrencyRewardText->SetText(LevelChallengeHandler::RewardGoldenCurrency.Shown());
  if (windowGroup) windowGroup->SetActive(true);
  PlaySound("GoalReached");
}

void WGLevelChallengeCompletePopup::OnClick_Collect() {
  collectButton->SetInteractable(false);
  EventWindow& window = *Get<EventWindow>();
  if (window.busy()) return;
  if (!LevelChallengeHandler::Instance ||
      !LevelChallengeHandler::Instance->IsRewardReadyToCollect())
    return window.Close();
  window.Hold(true);

  const int coins = LevelChallengeHandler::Reward(),
            golden = LevelChallengeHandler::RewardGoldenCurrency();
  const WonPrize prize = LevelChallengeHandler::Instance->Owes();
  LevelChallengeHandler::Instance->MarkEventRewarded();
  Winnings::Pay(prize);
  StartRoutine(ShowPrize(coins, golden));
}

Routine WGLevelChallengeCompletePopup::ShowPrize(int curr_reward, int curr_goldencurr_reward) {
  const Decimal balance = App::Player()->credits();
  if (coinsRewardText)
    coinsAnimControl->SetCoinStartPosition(coinsRewardText->object()->parent()->worldPosition());
  coinsAnimControl->Play(balance - curr_reward, balance, 1, 0.5f);
  co_await Seconds(1.1);
  goldenCurrencyAnimControl->delayBeforeAnimationConclusion = 1;  // the coins still count
  goldenCurrencyAnimControl->PlayGain(
      curr_goldencurr_reward, {this, &WGLevelChallengeCompletePopup::OnGoldenCurrencyAnimFinished});
}

void WGLevelChallengeCompletePopup::OnGoldenCurrencyAnimFinished() {
  StopAllRoutines();
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
  Get<EventWindow>()->Close();
}
