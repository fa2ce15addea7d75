#include "economy/store/starter/WGStarterPackPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/store/StoreMessages.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = WGStarterPackPopup;
using Starter = WGStarterPackController;
static const auto described = Describe<This, Component>("WGStarterPackPopup")
                                  .Required("button", &This::button)
                                  .Required("timeRemaining", &This::timeRemaining)
                                  .Required("text_coins_amount", &This::text_coins_amount)
                                  .Required("text_purchase_price", &This::text_purchase_price)
                                  .Required("coinAnimator", &This::coinAnimator)
                                  .Function("Close", &This::Close);

std::string This::CoinsText(const PurchaseModel& pack) {
  return Concat(AmountText(pack.Credits(), "#,##0"), " ",
                Localization::Localize("coins_upper", "COINS"));
}

void This::OnStart() {
  const std::optional<PurchaseModel> pack = Starter::GetStarterPack();
  if (!pack) return Close();
  Starter::NotePrompted();
  Starter::SetTimeShown();
  text_coins_amount->SetText(CoinsText(*pack));
  text_purchase_price->SetText(pack->LocalPrice());
  button->clicked.Add(this, &This::OnPurchaseClicked);
  Input::TakeKeys(this, {this, &This::OnKey});
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTimeRemaining};
  UpdateTimeRemaining();
}

void This::UpdateTimeRemaining() {
  const TimeSpan left = Starter::timeRemaining();
  timeRemaining->SetText(GenericStringExtentions::ToString(left));
  if (left <= TimeSpan() && !buying_) Close();
}

bool This::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  Close();
  return true;
}

void This::Close() {
  if (const auto* const window = Get<KVQWindow>(); window && window->leaving()) return;
  const Starter* const starter = Starter::Instance();
  if (!madePurchase && starter &&
      starter->getAccessPoint() == TrackerPurchasePoints::StarterPackOOCFlow)
    WGStoreController::OpenStore(true);
  KVQWindow::CloseWindow(object());
}

// ---- buying ----

void This::OnPurchaseClicked() {
  buying_ = true;
  button->WaitingStatus(true);
  Starter::Instance()->TryMakePurchase(
      this, [this](const PurchaseResult& result) { OnPurchaseResponse(result); });
}

void This::OnPurchaseResponse(const PurchaseResult& result) {
  if (!result.bought()) {
    // After a payment that is on its way, the offer does not press again.
    const Action then = result.outcome == PurchaseResult::kPending ? Action() : Action(OnFailure);
    SetupStoreMessage(MetaGame().ShowPanelryMonolith<WGMessagePopup>(true), result.title(),
                      result.message(), then);
    return KVQWindow::CloseWindow(object());
  }
  madePurchase = true;
  ShowThanks(button->object());
  PlayStoreSound("Purchased");
  const Decimal balance = App::Player()->credits();
  coinAnimator->OnCompleteCallback = {this, &This::Close};
  coinAnimator->Play(balance - result.purchase.Credits(), balance);
}

void This::OnFailure() {
  Starter* const starter = Starter::Instance();
  if (starter && Starter::timeRemaining() > TimeSpan())
    return starter->ShowPopup(starter->getAccessPoint());
  WGStoreController::OpenStore(true);
}
