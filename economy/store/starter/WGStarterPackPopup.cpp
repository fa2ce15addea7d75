/*
 * Shows the offer, counts its time down and follows a purchase to its outcome. OnStart fills the
 * labels and starts the updates; the clock, the Back key and the end of the coin animation then
 * lead to Close, which chooses between plain closing and the store. buying_ keeps the clock from
 * closing the window during a purchase, and madePurchase keeps a buyer from being sent on to the
 * store.
 */
#include "economy/store/starter/WGStarterPackPopup.h"

#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/store/StoreMessages.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGStarterPackPopup, Component) {
  REQUIRED(button, timeRemaining, text_coins_amount, text_purchase_price, coinAnimator);
  FUNCTIONS(Close);
}

std::string WGStarterPackPopup::CoinsText(const PurchaseModel& pack) {
  return Concat(AmountText(pack.Credits(), "#,##0"), " ",
                Localization::Localize("coins_upper", "COINS"));
}

void WGStarterPackPopup::OnStart() {
  const std::optional<PurchaseModel> pack = WGStarterPackController::GetStarterPack();
  if (!pack) return Close();
  WGStarterPackController::NotePrompted();
  // Only the first showing starts the clock, so opening the window again gives no extra time.
  WGStarterPackController::SetTimeShown();
  text_coins_amount->SetText(CoinsText(*pack));
  text_purchase_price->SetText(pack->LocalPrice());
  button->clicked.Add(this, &WGStarterPackPopup::OnPurchaseClicked);
  Input::TakeKeys(this, {this, &WGStarterPackPopup::OnKey});
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &WGStarterPackPopup::UpdateTimeRemaining};
  UpdateTimeRemaining();
}

void WGStarterPackPopup::UpdateTimeRemaining() {
  const TimeSpan left = WGStarterPackController::timeRemaining();
  timeRemaining->SetText(GenericStringExtentions::ToString(left));
  // The time may fall below zero while a purchase runs. A cancel clears buying_, and the next
  // update then closes the window.
  if (left <= TimeSpan() && !buying_) Close();
}

bool WGStarterPackPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  Close();
  return true;
}

void WGStarterPackPopup::Close() {
  // Several paths end here; without this check a second call could open the store twice.
  if (const auto* const window = Get<KVQWindow>(); window && window->leaving()) return;
  const WGStarterPackController* const starter = WGStarterPackController::Instance();
  const bool lacksCoins = !madePurchase && starter &&
                          starter->getAccessPoint() == TrackerPurchasePoints::StarterPackOOCFlow;
  lacksCoins ? GoToStore() : KVQWindow::CloseWindow(object());
}

// What was to follow this window follows the store.
void WGStarterPackPopup::GoToStore() {
  // The follow-up is taken out of the window before it closes, so that it waits for the store.
  WGStoreProxy::Open(PurchasePoint::current,
                     {.onClose = std::exchange(Get<KVQWindow>()->Action_OnClose, {})});
  KVQWindow::CloseWindow(object());
}

// ---- buying ----

void WGStarterPackPopup::OnPurchaseClicked() {
  buying_ = true;
  WGStarterPackController::Instance()->TryMakePurchase(
      this, [this](const PurchaseResult& result) { OnPurchaseResponse(result); });
}

void WGStarterPackPopup::OnPurchaseResponse(const PurchaseResult& result) {
  // Only a cancel clears this. After a success it stays set, or the clock could cut off the coin
  // animation.
  buying_ = result.outcome != PurchaseResult::kCancelled;
  if (!buying_) return;
  if (!result.bought()) {
    Checkout::GiveWay(this, result, {}, [](Component& again) {
      if (WGStarterPackController::timeRemaining() <= TimeSpan())
        static_cast<WGStarterPackPopup&>(again).GoToStore();
    });
    return KVQWindow::CloseWindow(object());
  }
  madePurchase = true;
  ShowThanks(button->object());
  PlaySound("Purchased");
  coinAnimator->PlayGain(result.purchase.Credits(), {this, &WGStarterPackPopup::Close});
}
