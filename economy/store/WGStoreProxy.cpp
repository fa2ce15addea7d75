#include "economy/store/WGStoreProxy.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/StoreHooks.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "engine/scene/Scenes.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGStoreProxy, Component) {}

static bool IsLeaving(const Component* window) {
  const KVQWindow* const own = window ? window->Get<KVQWindow>() : nullptr;
  return own && own->leaving();
}

void WGStoreProxy::Open(TrackerPurchasePoints point, StoreVisit visit) {
  if (IsLeaving(visit.from)) return;
  PurchasePoint::current = point;
  if (visit.from)  // it comes back to its own scene only
    visit.onClose = {visit.from->object()->parent(),
                     [back = WayBack(visit.from), then = visit.onClose] { back(), then(); }};
  Show(visit);
  if (visit.from) KVQWindow::CloseWindow(visit.from->object());
}

void WGStoreProxy::Show(const StoreVisit& visit) {
  if (visit.starterPackFirst && WGStarterPackController::OfferInsteadOfStore(visit.onClose)) return;
  auto* const proxy = visit.asFlyout ? MetaGame().ShowPanelryFlyOut<WGStoreProxy>()
                                     : MetaGame().ShowPanelryMonolith<WGStoreProxy>(visit.showNext);
  if (!proxy) return visit.onClose();
  GameStoreManager::StoreCategoryFocus =
      visit.outOf == CurrencyType::gems ? GameStoreUI::GemsTitle() : visit.focus;
  proxy->Init(false, visit.onClose);
  proxy->outOf_ = visit.outOf;
  proxy->asFlyout_ = visit.asFlyout;
}

bool WGStoreProxy::Affords(const Price& price, TrackerPurchasePoints point, StoreVisit visit) {
  if (price.CanPay()) return true;
  visit.outOf = price.currency;
  Open(point, std::move(visit));
  return false;
}

bool WGStoreProxy::Charge(const Price& price, TrackerPurchasePoints point, StoreVisit visit) {
  return Affords(price, point, std::move(visit)) && price.Charge();
}

void WGStoreProxy::Init(bool outOfCredits, Action onCloseAction) {
  outOf_ = outOfCredits ? CurrencyType::credits : CurrencyType::none;
  onClose = std::move(onCloseAction);
}

Routine WGStoreProxy::WaitForInit() {
  co_await EndOfFrame();
  ShowContent();
}

// The sales are of coins, which are no help to who lacks gems. They come as windows, and so would
// wait behind the one that stays.
void WGStoreProxy::ShowContent() {
  originalEntryPoint = PurchasePoint::current;
  const StoreHooks& sales = StoreHooks::Get();
  const Action bundleClosed(this, [this, coins = App::Player()->credits()] {
    OnSaleClosed(App::Player()->credits() > coins);
  });
  if (outOf_ == CurrencyType::credits && !asFlyout_ &&
      (sales.showSuperBundle(bundleClosed) ||
       sales.showWaterfallSale({this, &WGStoreProxy::OnSaleClosed})))
    return;
  ShowStore();
}

void WGStoreProxy::OnSaleClosed(bool bought) {
  if (!bought) return ShowStore();
  GoBack();
  Close();
}

void WGStoreProxy::ShowStore() {
  PurchasePoint::current = originalEntryPoint;  // a sale has set its own
  if (auto* const manager = GameStoreManager::Instance())
    manager->ShowStore({}, {this, &WGStoreProxy::OnCloseCallback});
}

// The video comes before what the player goes back to. While the store has its turn, the window
// that asks last comes next; flyouts keep their order.
void WGStoreProxy::OnCloseCallback(bool purchased, bool forcedClose) {
  if (forcedClose) return Close();
  if (!asFlyout_) GoBack();
  if (NetworkConnectivityPinger::Connected())  // else no video can come
    MetaGame().DoStoreCloseVideoLogic(purchased, outOf_);
  GoBack();
  Close();
}

void WGStoreProxy::GoBack() {
  const Action back = std::exchange(onClose, {});
  if (!Scenes::leaving() && !MetaGame().IsLoadingScene()) back();
}

void WGStoreProxy::Close() {
  onClose = {};
  KVQWindow::CloseWindow(object());
  // Nobody hears this yet.
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnWGStoreClosed");
}
