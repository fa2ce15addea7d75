/*
 * Runs one spin and one collect from a single button. The first press draws the prize, pays it and
 * starts the reels; hasPrize then turns the next press into a collect. The button stays dead from
 * the first press until OnReelsStopped, which shows the prize and relabels it, so the two halves
 * cannot overlap. DrawPrize has to come before the payment and the reels, as both read prizeAmount
 * and rewardType.
 */
#include "events/bonus/BonusGameSlotMachinePopup.h"

#include "app/due/SameDraw.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/SlotMachineEconomy.h"
#include "events/bonus/SlotMachineReel.h"
#include "net/tracking/Events.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(BonusGameSlotMachinePopup, BonusGamePopup) {
  REQUIRED(mainButton, mainButtonText, amountReel1, amountReel2, typeReel, starsAnim, lever);
  FIELDS(amountText, coinIcon, appleIcon);
}

GameEventRewardType& BonusGameSlotMachinePopup::qaHackFlagAwardType =
    PerWorld(GameEventRewardType::None);

GameEventRewardType BonusGameSlotMachinePopup::QAHACK_ForceAwardType() {
  return CompanyDevices::CompanyDevice() ? qaHackFlagAwardType : GameEventRewardType::None;
}

void BonusGameSlotMachinePopup::SetQAHACK_ForceAwardType(GameEventRewardType type) {
  if (CompanyDevices::CompanyDevice()) qaHackFlagAwardType = type;
}

BonusGameSlotMachinePopup::BonusGameSlotMachinePopup()
    : BonusGamePopup(Events::WG_BONUSGAME_SLOTMACHINE) {}

void BonusGameSlotMachinePopup::OnCreated() {
  mainButton->clicked.Add(this, &BonusGameSlotMachinePopup::OnButtonPressed);
}

void BonusGameSlotMachinePopup::OnEnabled() {
  mainButtonText->SetText(Localization::Localize("spin_upper", "SPIN"));
}

void BonusGameSlotMachinePopup::OnButtonPressed() {
  if (!mainButton->interactable()) return;
  if (hasPrize)
    OnCollectPressed();
  else
    OnSpinPressed();
}

void BonusGameSlotMachinePopup::OnSpinPressed() {
  mainButton->SetInteractable(false);
  lever->Play("Pull");
  DrawPrize();
  if (rewardType == BonusGameSlotMachineRewardType::Coin)
    PayCoins(prizeAmount);
  else
    PayGoldenCurrency(prizeAmount);
  StartRoutine(SpinReels());
}

void BonusGameSlotMachinePopup::DrawPrize() {
  // Stays in scope to the end, so type and amount are both drawn under name, which Play must have
  // set by then.
  const SameDraw draw(name);
  rewardType = Random().Chance(0.5) ? BonusGameSlotMachineRewardType::Coin
                                    : BonusGameSlotMachineRewardType::GoldenApple;
  // The chance above is drawn even when a type is forced, so the amount still comes second in the
  // draw.
  if (QAHACK_ForceAwardType() == GameEventRewardType::Coins)
    rewardType = BonusGameSlotMachineRewardType::Coin;
  if (QAHACK_ForceAwardType() == GameEventRewardType::GoldenCurrency)
    rewardType = BonusGameSlotMachineRewardType::GoldenApple;
  const SlotMachineEconomy economy;
  prizeAmount = rewardType == BonusGameSlotMachineRewardType::Coin ? economy.GetCoinReward()
                                                                   : economy.GetStarReward();
  hasPrize = true;
}

static void Click() {
  PlaySound("ReelStop");
}

Routine BonusGameSlotMachinePopup::SpinReels() {
  constexpr int kDoubleZero = 10;
  const bool hundreds = prizeAmount >= 100;
  PlaySound("BonusReelsRun");
  // Index 0 of this reel is 1, hence the minus one: 47 gives index 3 here and 7 on the second
  // reel, 300 gives index 2 and then the double zero. An amount below 10 has no place on the
  // reels.
  amountReel1->SpinToIndex(prizeAmount / (hundreds ? 100 : 10) - 1, 1, Click);
  co_await Seconds(0.15);
  amountReel2->SpinToIndex(hundreds ? kDoubleZero : prizeAmount % 10, 2, Click);
  co_await Seconds(0.3);
  // This reel starts last and runs eight extra rounds, so its stop is taken as the stop of all
  // three.
  typeReel->SpinToIndex(rewardType == BonusGameSlotMachineRewardType::Coin ? 1 : 0, 8,
                        {this, &BonusGameSlotMachinePopup::OnReelsStopped});
}

void BonusGameSlotMachinePopup::OnReelsStopped() {
  PlaySound("BonusGameWon");
  AnnouncePrize(prizeAmount, rewardType == BonusGameSlotMachineRewardType::Coin);
  mainButtonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
  mainButton->SetInteractable(true);
}

void BonusGameSlotMachinePopup::OnCollectPressed() {
  mainButton->SetInteractable(false);
  const Action close(this, &BonusGameSlotMachinePopup::OnRewardAnimationComplete);
  if (rewardType == BonusGameSlotMachineRewardType::Coin) {
    ShowCoins(prizeAmount, close);
  } else {
    // The window closes after two seconds even if the flight is still on; close may be called by
    // the timer or by the flight.
    After(2, "close", close);
    ShowGoldenCurrency(*starsAnim, prizeAmount, close);
  }
}

void BonusGameSlotMachinePopup::OnRewardAnimationComplete() {
  KVQWindow::CloseWindow(object());
}
