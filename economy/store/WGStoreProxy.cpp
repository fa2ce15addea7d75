#include "economy/store/WGStoreProxy.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/StoreHooks.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGStoreProxy, Component) {}

void WGStoreProxy::Open(TrackerPurchasePoints point, const StoreVisit& visit) {
  PurchasePoint::current = point;
  auto* const proxy = MetaGame().ShowPanelryMonolith<WGStoreProxy>(visit.showNext);
  if (!proxy) return;
  GameStoreManager::StoreCategoryFocus = visit.focus;
  proxy->Init(visit.outOfCoins, visit.onClose);
}

void WGStoreProxy::Init(bool outOfCredits, Action onCloseAction) {
  oocFlow = outOfCredits;
  onClose = std::move(onCloseAction);
}

Routine WGStoreProxy::WaitForInit() {
  co_await EndOfFrame();
  ShowContent();
}

void WGStoreProxy::ShowContent() {
  originalEntryPoint = PurchasePoint::current;
  const StoreHooks& sales = StoreHooks::Get();
  if (oocFlow && !sales.showSuperBundle() &&
      sales.showWaterfallSale({this, &WGStoreProxy::OnSaleClosed}))
    return;
  ShowStore();
}

void WGStoreProxy::OnSaleClosed(bool bought) {
  bought ? OnCloseCallback(true, true) : ShowStore();
}

void WGStoreProxy::ShowStore() {
  PurchasePoint::current = originalEntryPoint;  // a sale has set its own
  if (auto* const manager = GameStoreManager::Instance())
    manager->ShowStore({}, {this, &WGStoreProxy::OnCloseCallback});
}

void WGStoreProxy::OnCloseCallback(bool purchased, bool forcedClose) {
  const Action then = std::exchange(onClose, {});
  KVQWindow::CloseWindow(object());
  // Nobody hears this yet.
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnWGStoreClosed");
  if (forcedClose) return;
  if (NetworkConnectivityPinger::Connected())  // else no video can come
    MetaGame().DoStoreCloseVideoLogic(purchased, oocFlow);
  then();
}
