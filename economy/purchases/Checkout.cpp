#include "economy/purchases/Checkout.h"

#include "app/App.h"
#include "app/timing/AsyncExecution.h"
#include "common/Localization.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseProxy.h"
#include "engine/scene/World.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/ServerHandler.h"
#include "ui/popups/WGMessagePopup.h"

namespace {

// The purchase under way. It listens for itself, so nothing is heard twice or after its end.
struct Order : Object {
  Ref<Object> asker;
  PurchaseModel purchase;
  Checkout::Then then;
  Checkout::Messages messages{};
  double patience = 0;  // until when the game server may take to hear of the last one

  void Start(bool connected);
  bool CanBuyAgain() const;
  void OnSettled(const PurchaseResult& result);
};

constexpr double kLongestWait = 10;  // seconds

std::unique_ptr<Order> current;
const ResetWith resetCheckout([] { current = nullptr; });

void ShowMessage(const PurchaseResult& result) {
  if (auto* popup = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
    popup->SetupMessage(result.title(), result.message(), {true, false},
                        {Localization::Localize("ok_upper", "OK")});
}

void Finish(const PurchaseResult& result) {
  const std::unique_ptr<Order> order = std::move(current);
  if (!order->asker) return;
  if (result.needsMessage() && order->messages == Checkout::kShowsMessages) ShowMessage(result);
  if (order->then) order->then(result);
}

void Later(Action action, float seconds = 0) {
  if (auto* execution = AsyncExecution::Instance()) execution->Async(std::move(action), seconds);
}

bool Order::CanBuyAgain() const {
  const auto sku = StoreConfig::Current().GetSku(purchase.id);
  return !sku || App::Purchases()->CanBuyAgain(*sku);
}

void Order::Start(bool connected) {
  if (!asker) return Finish({PurchaseResult::kCancelled, purchase});
  if (!connected) return Finish({PurchaseResult::kOffline, purchase});
  if (const double now = Time::realNow(); !CanBuyAgain()) {
    if (patience == 0) patience = now + kLongestWait;
    if (now > patience) return Finish({PurchaseResult::kOffline, purchase});
    ServerHandler::Instance()->RequestDataFlush();
    return Later({this, [this] { Start(true); }}, 0.5);
  }
  if (!PurchaseProxy::Purchase(purchase)) return Finish({PurchaseResult::kFailed, purchase});
  App::Purchases()->settled.Add(this, &Order::OnSettled);
}

void Order::OnSettled(const PurchaseResult& result) {
  if (result.purchase.id == purchase.id) Finish(result);
}

}  // namespace

void Checkout::Buy(Object* asker, PurchaseModel purchase, Then then, Messages messages) {
  if (current) {
    if (current->asker != asker && then)
      Later({asker, [then, purchase] { then({PurchaseResult::kCancelled, purchase}); }});
    return;
  }
  current = std::make_unique<Order>();
  Order* const order = current.get();
  order->asker = asker;
  order->purchase = std::move(purchase);
  order->then = std::move(then);
  order->messages = messages;

  NetworkConnectivityPinger* const pinger = NetworkConnectivityPinger::Instance();
  if (!pinger) return Later({order, [order] { order->Start(false); }});
  pinger->OnPingDone.Add(order, &Order::Start);
  pinger->PingGoogle();
}

bool Checkout::busy() {
  return current != nullptr;
}
