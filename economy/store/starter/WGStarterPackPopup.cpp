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
#include "ui/popups/WGMessagePopup.h"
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
  if (left <= TimeSpan() && !buying_) Close();
}

bool WGStarterPackPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  Close();
  return true;
}

void WGStarterPackPopup::Close() {
  if (const auto* const window = Get<KVQWindow>(); window && window->leaving()) return;
  const WGStarterPackController* const starter = WGStarterPackController::Instance();
  if (!madePurchase && starter &&
      starter->getAccessPoint() == TrackerPurchasePoints::StarterPackOOCFlow)
    WGStoreProxy::Open(PurchasePoint::current, {.onClose = back});
  else
    back();
  KVQWindow::CloseWindow(object());
}

// ---- buying ----

void WGStarterPackPopup::OnPurchaseClicked() {
  buying_ = true;
  WGStarterPackController::Instance()->TryMakePurchase(
      this, [this](const PurchaseResult& result) { OnPurchaseResponse(result); });
}

void WGStarterPackPopup::OnPurchaseResponse(const PurchaseResult& result) {
  buying_ = result.outcome != PurchaseResult::kCancelled;
  if (!buying_) return;
  if (!result.bought()) {
    // After a payment that is on its way, the offer does not press again.
    const Action then = result.outcome == PurchaseResult::kPending
                            ? back
                            : Action([back = back] { OnFailure(back); });
    WGMessagePopup::TellIn(MetaGame().ShowNext<WGMessagePopup>(), result.title(), result.message(),
                           then);
    return KVQWindow::CloseWindow(object());
  }
  madePurchase = true;
  ShowThanks(button->object());
  PlaySound("Purchased");
  coinAnimator->PlayGain(result.purchase.Credits(), {this, &WGStarterPackPopup::Close});
}

void WGStarterPackPopup::OnFailure(const Action& back) {
  WGStarterPackController* const starter = WGStarterPackController::Instance();
  if (starter && WGStarterPackController::timeRemaining() > TimeSpan())
    return starter->ShowPopup(starter->getAccessPoint(), back);
  WGStoreProxy::Open(PurchasePoint::current, {.onClose = back});
}
