/*
 * Runs the offers for a player short of spins or coins. Each window looks up its packs when it is
 * enabled, shows amount and price, and sends a click to the shared Buy. From there the result goes
 * to OnPurchaseCompleted or OnPurchaseFailure. A failure that needs a message lets the window give
 * way to it and come back with the same source; any other failure leaves it open. The close button
 * goes through OnClose, where the single spin pack and the coin pack may lead on to a video.
 */
#include "games/restaurant/store/SpinOffers.h"

#include "app/econ/CurrencyController.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsUIController.h"
#include "economy/purchases/Checkout.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/store/LDQFreeCoinSpinPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/Events.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQOfferPopup, Component) {
  REQUIRED(closeButton);
  FIELDS(bottomTipTxt);
}
DESCRIBE(LDQOutOfSpinPopup, LDQOfferPopup) {
  REQUIRED(purchaseButton, spinsAmount, priceLabel);
}
DESCRIBE(LDQTripleBundleItem, Component) {
  REQUIRED(purchaseButton, priceTxt, rewardTxt);
}
DESCRIBE(LDQTripleBundlePopup, LDQOfferPopup) {
  REQUIRED(bundleItems);
  FIELDS(bundleItemRoot);
}
DESCRIBE(LDQNotEnoughCoinsPopup, LDQOfferPopup) {
  REQUIRED(purchaseButton, coinsAmount, priceLabel, coinsAnimControl);
}

static std::string AmountOf(const LDQOfferPopup::Pack& pack, std::string_view reward) {
  // A pack that the catalogue lacks counts as 0.
  return LDQGameEconHelper::FormatNumberWithLimit(pack ? pack->Reward(reward) : 0, 999'999'999);
}

static void ShowPrice(const LDQOfferPopup::Pack& pack, const Button& button, Label& price) {
  // Without a pack there is nothing to buy, so the button goes and the price label keeps its old
  // text.
  button.object()->SetActive(pack.has_value());
  if (pack) price.SetText(pack->LocalPrice());
}

// ---- all offers ----

void LDQOfferPopup::OnCreated() {
  closeButton->clicked.Add(this, &LDQOfferPopup::OnClose);
}

void LDQOfferPopup::OnEnabled() {
  // Close turns the button off, so a window that is enabled again needs it back.
  closeButton->SetInteractable(true);
  if (!bottomTipTxt) return;
  // The label is filled at once, and then kept current each second while the player watches.
  UpdateBottonTip();
  Every(1, "tip", {this, &LDQOfferPopup::UpdateBottonTip});
}

void LDQOfferPopup::UpdateBottonTip() {
  // None come back above the cap, where a high bet can still be more than is left.
  const std::string left = LDQManager::Instance()->GetRechargeableSpinTimer();
  bottomTipTxt->SetText(left.empty() ? left : Format("Or wait {0} minutes for 5 spins", left));
}

void LDQOfferPopup::Close() {
  // Stops a second tap from running OnClose again while the window goes away.
  closeButton->SetInteractable(false);
  KVQWindow::CloseWindow(object());
}

void LDQOfferPopup::Buy(const Pack& pack, bool connected) {
  // A missing pack ends here without a message, as neither outcome applies.
  if (!pack) return;
  // An offline click never reaches the checkout; a result made up on the spot sends it down the
  // ordinary failure path.
  if (!connected) return OnPurchaseFailure({.outcome = PurchaseResult::kOffline});
  const auto then = [this](const PurchaseResult& result) {
    result.bought() ? OnPurchaseCompleted(result.purchase) : OnPurchaseFailure(result);
  };
  Checkout::Buy(this, *pack, then, Checkout::kSilent);
}

void LDQOfferPopup::OnPurchaseCompleted(const PurchaseModel& purchase) {
  RestaurantHooks::Get().spinsGained.Run(purchase.Spins().ToInt(), true);
  // Calls Close and not OnClose, so a buyer is not led on to a video.
  Close();
}

// Who has changed their mind at the store's sheet still has the offer.
void LDQOfferPopup::OnPurchaseFailure(const PurchaseResult& result) {
  if (!result.needsMessage()) return;
  // The source is copied into the callback, as this window is closed below and the one that comes
  // back starts with the default SPIN_END.
  Checkout::GiveWay(this, result, {}, [from = source](Component& again) {
    static_cast<LDQOfferPopup&>(again).source = from;
  });
  Close();
}

// ---- one pack of spins ----

LDQOfferPopup::Pack LDQOutOfSpinPopup::GetOOSPack() {
  // Levels up to 4 get the first pack, and level 5 and above the second.
  return PurchaseModel::Of(LDQManager::player()->level() > 4 ? ID_OOS2 : ID_OOS1);
}

void LDQOutOfSpinPopup::OnEnabled() {
  LDQOfferPopup::OnEnabled();
  package = GetOOSPack();
  spinsAmount->SetText("+" + AmountOf(package, "spins"));
  ShowPrice(package, *purchaseButton, *priceLabel);
  purchaseButton->OnConnectionClick.Set(this, &LDQOutOfSpinPopup::OnPurchaseOOS);
}

// Both the purchase and the video offered on closing are attributed through this, so they agree on
// how the spins ran out.
TrackerPurchasePoints LDQOutOfSpinPopup::point() const {
  return source == SPIN_BUTTON ? TrackerPurchasePoints::spin_button_oos
                               : TrackerPurchasePoints::spin_end_oos;
}

void LDQOutOfSpinPopup::OnPurchaseOOS(bool connected) {
  // Set before Buy, so that the purchase runs under this point. An offline click leaves the former
  // value alone.
  if (connected) PurchasePoint::current = point();
  Buy(package, connected);
}

void LDQOutOfSpinPopup::OnClose() {
  // The order of the conditions matters: showFTUX comes last, so it is called only for a player
  // who has not finished the tutorial and has free spins due. The flag is set by the callback, not
  // here.
  const bool teaches = !LDQManager::player()->watch_ads_spin_tutorial_completed &&
                       LDQBottomUIController::FreeSpinsAreDue() &&
                       RestaurantHooks::Get().showFTUX(LDQFTUXType::WatchAd, [] {
                         LDQManager::player()->watch_ads_spin_tutorial_completed = 1;
                       });
  // A tutorial takes the place of the video, and a player who can still spin is not offered one.
  if (!teaches && !LDQManager::Instance()->AvailableSpin() && LDQFreeCoinSpinPopup::VideosAreOn())
    LDQFreeCoinSpinPopup::Open(
        AdsUIController::GetTagForPurchasePoint(point()),
        source == SPIN_BUTTON ? Events::AD_SEEN_REW_VID_OOS_BUTTON : Events::AD_SEEN_REW_VID_OOS,
        CurrencyRewardType::Spin);
  Close();
}

// ---- three of them ----

void LDQTripleBundleItem::Setup(int index, std::string_view price, std::string_view reward,
                                Click onClick) {
  priceTxt->SetText(price);
  rewardTxt->SetText(Concat("+", reward));
  // The card keeps only its place in the row and hands it back with the click, so the popup can
  // find the pack.
  packageIndex = index;
  onPurchaseClick = std::move(onClick);
  purchaseButton->OnConnectionClick.Set(this, &LDQTripleBundleItem::OnConnectionClick);
}

void LDQTripleBundlePopup::OnEnabled() {
  LDQOfferPopup::OnEnabled();
  // The order here must match that of bundleItems, which needs at least three entries, as the loop
  // reads it by the same index.
  packs = {PurchaseModel::Of(ID_Bundle_01), PurchaseModel::Of(ID_Bundle_02),
           PurchaseModel::Of(ID_Bundle_03)};
  for (int i = 0; i < std::ssize(packs); ++i) {
    // A missing pack hides its own card; the others keep their places, so a click on the third
    // still means packs[2].
    bundleItems[i]->object()->SetActive(packs[i].has_value());
    if (packs[i])
      bundleItems[i]->Setup(i, packs[i]->LocalPrice(), ToText(packs[i]->Spins()),
                            {this, &LDQTripleBundlePopup::onPurchaseClick});
  }
}

void LDQTripleBundlePopup::onPurchaseClick(bool connected, int index) {
  currentPurchasePackIndex = index;
  Buy(packs[currentPurchasePackIndex], connected);
}

// ---- coins ----

void LDQNotEnoughCoinsPopup::OnEnabled() {
  LDQOfferPopup::OnEnabled();
  package = GetOOCPack();
  coinsAmount->SetText(AmountOf(package, "credits"));
  ShowPrice(package, *purchaseButton, *priceLabel);
  // OnClose compares against this to tell whether the player gained coins while the window was
  // open.
  initialCoins = CurrencyController::GetBalance();
  purchaseButton->SetInteractable(true);
  purchaseButton->OnConnectionClick.Set(this, &LDQNotEnoughCoinsPopup::OnPurchaseOOC);
}

void LDQNotEnoughCoinsPopup::OnPurchaseOOC(bool connected) {
  if (connected) PurchasePoint::current = TrackerPurchasePoints::restaurant_object_ooc;
  Buy(package, connected);
}

void LDQNotEnoughCoinsPopup::OnPurchaseCompleted(const PurchaseModel& purchase) {
  // The window stays up until the coins have landed, and must not sell the pack twice meanwhile.
  // OnEnabled turns the button on again.
  purchaseButton->SetInteractable(false);
  coinsAnimControl->PlayGain(purchase.Credits(), {this, &LDQNotEnoughCoinsPopup::OnClose});
}

void LDQNotEnoughCoinsPopup::OnClose() {
  // The end of the coin animation comes here as well as the close button. Opened at 300 coins and
  // still at 300, the player may get a video; at 2,300 the window just closes.
  if (CurrencyController::GetBalance() <= initialCoins && LDQFreeCoinSpinPopup::GivesCoins())
    LDQFreeCoinSpinPopup::Open(HeyZapAdTag::unknown, Events::AD_SEEN_REW_VID_OOC,
                               CurrencyRewardType::Coins);
  Close();
}

}  // namespace Larderlux
