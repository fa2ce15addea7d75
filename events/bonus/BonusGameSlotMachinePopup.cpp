#include "events/bonus/BonusGameSlotMachinePopup.h"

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
#include "events/frame/kit/EventSound.h"
#include "net/tracking/Events.h"
#include "ui/windows/KVQWindow.h"

using This = BonusGameSlotMachinePopup;
using enum BonusGameSlotMachineRewardType;

static const auto described = Describe<This, BonusGamePopup>("BonusGameSlotMachinePopup")
                                  .Required("mainButton", &This::mainButton)
                                  .Required("mainButtonText", &This::mainButtonText)
                                  .Field("amountText", &This::amountText)
                                  .Field("coinIcon", &This::coinIcon)
                                  .Field("appleIcon", &This::appleIcon)
                                  .Required("amountReel1", &This::amountReel1)
                                  .Required("amountReel2", &This::amountReel2)
                                  .Required("typeReel", &This::typeReel)
                                  .Required("starsAnim", &This::starsAnim)
                                  .Required("lever", &This::lever);

static GameEventRewardType qaHackFlagAwardType = GameEventRewardType::None;
static const ResetWith reset([] { qaHackFlagAwardType = GameEventRewardType::None; });

GameEventRewardType This::QAHACK_ForceAwardType() {
  return CompanyDevices::CompanyDevice() ? qaHackFlagAwardType : GameEventRewardType::None;
}

void This::SetQAHACK_ForceAwardType(GameEventRewardType type) {
  if (CompanyDevices::CompanyDevice()) qaHackFlagAwardType = type;
}

This::BonusGameSlotMachinePopup() : BonusGamePopup(Events::WG_BONUSGAME_SLOTMACHINE) {}

void This::OnCreated() {
  mainButton->clicked.Add(this, &This::OnButtonPressed);
}

void This::OnEnabled() {
  mainButtonText->SetText(Localization::Localize("spin_upper", "SPIN"));
}

void This::OnButtonPressed() {
  if (!mainButton->interactable()) return;
  if (hasPrize)
    OnCollectPressed();
  else
    OnSpinPressed();
}

void This::OnSpinPressed() {
  mainButton->SetInteractable(false);
  lever->Play("Pull");
  DrawPrize();
  StartRoutine(SpinReels());
}

void This::DrawPrize() {
  rewardType = Random().Chance(0.5) ? Coin : GoldenApple;
  if (QAHACK_ForceAwardType() == GameEventRewardType::Coins) rewardType = Coin;
  if (QAHACK_ForceAwardType() == GameEventRewardType::GoldenCurrency) rewardType = GoldenApple;
  const SlotMachineEconomy economy;
  prizeAmount = rewardType == Coin ? economy.GetCoinReward() : economy.GetStarReward();
  hasPrize = true;
}

static void Click() {
  PlayEventSound("ReelStop");
}

Routine This::SpinReels() {
  constexpr int kDoubleZero = 10;
  const bool hundreds = prizeAmount >= 100;
  PlayEventSound("BonusReelsRun");
  amountReel1->SpinToIndex(prizeAmount / (hundreds ? 100 : 10) - 1, 1, Click);
  co_await Seconds(0.15);
  amountReel2->SpinToIndex(hundreds ? kDoubleZero : prizeAmount % 10, 2, Click);
  co_await Seconds(0.3);
  typeReel->SpinToIndex(rewardType == Coin ? 1 : 0, 8, {this, &This::OnReelsStopped});
}

void This::OnReelsStopped() {
  PlayEventSound("BonusGameWon");
  AnnouncePrize(prizeAmount, rewardType == Coin);
  mainButtonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
  mainButton->SetInteractable(true);
}

void This::OnCollectPressed() {
  mainButton->SetInteractable(false);
  const Action close(this, &This::OnRewardAnimationComplete);
  if (rewardType == Coin) {
    PayCoins(prizeAmount);
    ShowCoins(prizeAmount, close);
  } else {
    PayGoldenCurrency(prizeAmount);
    After(2, "close", close);
    ShowGoldenCurrency(*starsAnim, prizeAmount, close);
  }
}

void This::OnRewardAnimationComplete() {
  KVQWindow::CloseWindow(object());
}
