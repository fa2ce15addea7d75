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

using Chef = LDQHeadChefController;
using Lock = LDQDisableButtonWhileSpinning;
static const auto describedSide =
    Describe<LDQSideUIController, ALDQUIController>("LDQSideUIController")
        .Required("spinBuyButton", &LDQSideUIController::spinBuyButton);
static const auto describedBottom =
    Describe<LDQBottomUIController, ALDQUIController>("LDQBottomUIController")
        .Required("freeSpinBtn", &LDQBottomUIController::freeSpinBtn);
static const auto describedChef = Describe<Chef, ALDQUIController>("LDQHeadChefController")
                                      .Required("headChefObj", &Chef::headChefObj)
                                      .Required("Profile_head", &Chef::Profile_head)
                                      .Field("HeadshotPos", &Chef::HeadshotPos)
                                      .Required("headshotImage", &Chef::headshotImage)
                                      .Required("plate", &Chef::plate)
                                      .Required("nameTxt", &Chef::nameTxt)
                                      .Required("coinAmountTxt", &Chef::coinAmountTxt)
                                      .Required("bet", &Chef::bet)
                                      .Required("betTxt", &Chef::betTxt);
static const auto describedLock = Describe<Lock, Component>("LDQDisableButtonWhileSpinning")
                                      .Function("OnSpinStarted", &Lock::OnSpinStarted)
                                      .Function("OnSpinEnded", &Lock::OnSpinEnded);

// ---- the ways to more spins ----

void LDQSideUIController::OnLevelUp() {
  spinBuyButton->SetActive(LDQManager::player()->level() >=
                           LDQGameEcon::Instance()->spinBuyButtonUnlockLevel);
}

bool LDQBottomUIController::FreeSpinsAreDue() {
  const LDQGameEcon& econ = *LDQGameEcon::Instance();
  const LDQPlayer& player = *LDQManager::player();
  return player.totalSpinned >= econ.watchAdForSpinUnlockSpins && player.spins <= econ.lowOnSpins &&
         LDQFreeCoinSpinPopup::VideosAreOn();
}

void LDQBottomUIController::OnStart() {
  freeSpinBtn->clicked.Add(this, &LDQBottomUIController::OnFreeSpinClick);
  OnSpinAmountUpdate();
}

void LDQBottomUIController::OnSpinAmountUpdate() {
  freeSpinBtn->object()->SetActive(FreeSpinsAreDue());
}

// The spin that unlocks the button is counted only now.
void LDQBottomUIController::OnSpinEnded() {
  if (!freeSpinBtn->object()->active()) OnSpinAmountUpdate();
}

void LDQBottomUIController::OnFreeSpinClick() {
  LDQFreeCoinSpinPopup::Open(HeyZapAdTag::ad_seen_rewarded_video_oos_button,
                             Events::AD_SEEN_REW_VID_BUTTON, CurrencyRewardType::Spin);
  RestaurantHooks& hooks = RestaurantHooks::Get();
  if (hooks.currentFTUX() == LDQFTUXType::WatchAd) hooks.ftuxUsed.Run(true);
}

// ---- the rival ----

void Chef::OnEnabled() {
  LDQManager::Instance()->SpinBet() == 1 ? HideBet() : ShowBet();
  ShowProfileHead(true);
  plate->SetActive(!coinAmountTxt->text().empty());
}

// The bet also falls by itself, when the spins run low.
void Chef::OnSpinBetUpdate() {
  if (bet->active()) LDQManager::Instance()->SpinBet() == 1 ? HideBet() : ShowBet();
}

void Chef::ShowBet() {
  bet->SetActive(true);
  betTxt->SetText(Concat("WIN X", LDQManager::Instance()->SpinBet()));
}

void Chef::SetupHeadChef(const SpriteRef& headshot, std::string_view name,
                         const Decimal& coinAmount) {
  headshotImage->SetSprite(headshot);
  plate->SetActive(true);
  nameTxt->SetText(name);
  coinAmountTxt->SetText(LDQGameEconHelper::FormatNumberWithLimit(coinAmount, 999'999'999));
}

void Chef::ChangeHeadChef() {
  change_.Kill();
  // Before the first rival there is nobody to go down.
  if (!plate->active()) headChefObj->SetPosition({0, -250});
  change_ = Sequence(this)
                .Append(Tween::MoveY(headChefObj, -250, 0.5f).SetEase(Ease::kInBack))
                .Call([this] {
                  if (const auto rival = SlotHooks::Get().raidOpponent())
                    SetupHeadChef(rival->headshot, rival->name, rival->coins);
                })
                .Append(Tween::MoveY(headChefObj, 0, 0.5f).SetEase(Ease::kOutBack));
}

// ---- the lock ----

void Lock::OnCreated() {
  myButton = Get<Button>();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnSpinStarted");
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnSpinEnded");
}

void Lock::OnSpinStarted() {
  wasEnabled = wasEnabled || myButton->interactable();
  myButton->SetInteractable(false);
}

void Lock::OnSpinEnded() {
  if (std::exchange(wasEnabled, false)) myButton->SetInteractable(true);
}

// Also between two spins, when the button is free for a moment and opens its window.
void Lock::OnPointerClick(const Pointer&) {
  LDQManager& game = *LDQManager::Instance();
  if (game.IsAutoSpin()) game.SetIsAutoSpin(false);
}

}  // namespace Larderlux
