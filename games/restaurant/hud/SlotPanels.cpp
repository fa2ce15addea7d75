/*
 * Drives the panels by the reels from the player's level, spins and bet. The two button panels
 * decide at start, and again on notices, whether their button shows. The rival's panel changes its
 * face in ChangeHeadChef, which sinks the head, fills in the raid opponent and lifts it again. The
 * lock turns a button off when a spin starts and gives it back when the spin ends.
 */
#include "games/restaurant/hud/SlotPanels.h"

#include "app/NotificationCenter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "games/restaurant/store/LDQFreeCoinSpinPopup.h"
#include "net/tracking/Events.h"

namespace Larderlux {

DESCRIBE(LDQSideUIController, ALDQUIController) {
  REQUIRED(spinBuyButton);
}
DESCRIBE(LDQBottomUIController, ALDQUIController) {
  REQUIRED(freeSpinBtn);
}
DESCRIBE(LDQHeadChefController, ALDQUIController) {
  REQUIRED(headChefObj, Profile_head, headshotImage, plate, nameTxt, coinAmountTxt, bet, betTxt);
  FIELDS(HeadshotPos);
}
DESCRIBE(LDQDisableButtonWhileSpinning, Component) {
  FUNCTIONS(OnSpinStarted, OnSpinEnded);
}

// ---- the ways to more spins ----

void LDQSideUIController::OnLevelUp() {
  spinBuyButton->SetActive(LDQManager::player()->level() >=
                           LDQGameEcon::Instance()->spinBuyButtonUnlockLevel);
}

bool LDQBottomUIController::FreeSpinsAreDue() {
  const LDQGameEcon& econ = *LDQGameEcon::Instance();
  const LDQPlayer& player = *LDQManager::player();
  // All three must hold, and both limits are inclusive: with lowOnSpins at 5, exactly 5 spins left
  // still qualify.
  return player.totalSpinned >= econ.watchAdForSpinUnlockSpins && player.spins <= econ.lowOnSpins &&
         LDQFreeCoinSpinPopup::VideosAreOn();
}

void LDQBottomUIController::OnStart() {
  freeSpinBtn->clicked.Add(this, &LDQBottomUIController::OnFreeSpinClick);
  // Notices tell of later changes, so the first state is set here.
  OnSpinAmountUpdate();
}

void LDQBottomUIController::OnSpinAmountUpdate() {
  freeSpinBtn->object()->SetActive(FreeSpinsAreDue());
}

// The spin that unlocks the button is counted only now.
void LDQBottomUIController::OnSpinEnded() {
  // The end of a spin can only bring the button in; taking it away is left to OnSpinAmountUpdate.
  if (!freeSpinBtn->object()->active()) OnSpinAmountUpdate();
}

void LDQBottomUIController::OnFreeSpinClick() {
  LDQFreeCoinSpinPopup::Open(HeyZapAdTag::ad_seen_rewarded_video_oos_button,
                             Events::AD_SEEN_REW_VID_BUTTON, CurrencyRewardType::Spin);
  RestaurantHooks& hooks = RestaurantHooks::Get();
  if (hooks.currentFTUX() == LDQFTUXType::WatchAd) hooks.ftuxUsed.Run(true);
}

// ---- the rival ----

void LDQHeadChefController::OnEnabled() {
  LDQManager::Instance()->SpinBet() == 1 ? HideBet() : ShowBet();
  ShowProfileHead(true);
  // SetupHeadChef fills in the coins, so an empty text means that no rival has been set and the
  // plate stays away.
  plate->SetActive(!coinAmountTxt->text().empty());
}

// The bet also falls by itself, when the spins run low.
void LDQHeadChefController::OnSpinBetUpdate() {
  // A hidden bet stays hidden even when it rises. One on show changes from X3 to X2, and goes away
  // at 1.
  if (bet->active()) LDQManager::Instance()->SpinBet() == 1 ? HideBet() : ShowBet();
}

void LDQHeadChefController::ShowBet() {
  bet->SetActive(true);
  betTxt->SetText(Concat("WIN X", LDQManager::Instance()->SpinBet()));
}

void LDQHeadChefController::SetupHeadChef(const SpriteRef& headshot, std::string_view name,
                                          const Decimal& coinAmount) {
  headshotImage->SetSprite(headshot);
  plate->SetActive(true);
  nameTxt->SetText(name);
  coinAmountTxt->SetText(LDQGameEconHelper::FormatNumberWithLimit(coinAmount, 999'999'999));
}

void LDQHeadChefController::ChangeHeadChef() {
  change_.Kill();
  // Before the first rival there is nobody to go down.
  if (!plate->active()) headChefObj->SetPosition({0, -250});
  // The rival is asked for at the bottom, half a second in, so the one at that moment counts. With
  // none, the old face comes back up.
  change_ = Sequence(this)
                .Append(Tween::MoveY(headChefObj, -250, 0.5f).SetEase(Ease::kInBack))
                .Call([this] {
                  if (const auto rival = SlotHooks::Get().raidOpponent())
                    SetupHeadChef(rival->headshot, rival->name, rival->coins);
                })
                .Append(Tween::MoveY(headChefObj, 0, 0.5f).SetEase(Ease::kOutBack));
}

// ---- the lock ----

void LDQDisableButtonWhileSpinning::OnCreated() {
  myButton = Get<Button>();
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnSpinStarted", "OnSpinEnded"});
}

void LDQDisableButtonWhileSpinning::OnSpinStarted() {
  // A second start without an end finds the button already locked. The || keeps the first answer;
  // without it the button would stay locked after the spin.
  wasEnabled = wasEnabled || myButton->interactable();
  myButton->SetInteractable(false);
}

void LDQDisableButtonWhileSpinning::OnSpinEnded() {
  // A button that was off before the spin stays off, and the flag is cleared for the next one.
  if (std::exchange(wasEnabled, false)) myButton->SetInteractable(true);
}

// Also between two spins, when the button is free for a moment and opens its window.
void LDQDisableButtonWhileSpinning::OnPointerClick(const Pointer&) {
  LDQManager& game = *LDQManager::Instance();
  if (game.IsAutoSpin()) game.SetIsAutoSpin(false);
}

}  // namespace Larderlux
