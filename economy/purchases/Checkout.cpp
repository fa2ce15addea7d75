#include "economy/purchases/Checkout.h"

#include "app/App.h"
#include "app/player/PlayerHooks.h"
#include "app/timing/AsyncExecution.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseProxy.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGFlyoutManager.h"

namespace {

// A purchase from the tap to its outcome. It listens for itself, so nothing is heard twice or after
// its end.
struct Order : Object {
  Ref<Object> asker;
  Ref<PanelryNetworkedButton> button;  // its wheel turns until the end; may be missing
  Ref<Object> place;                   // where he has tapped: that button, else the asker
  int begun = 0;                       // by then; see Input
  PurchaseModel purchase;
  Checkout::Then then;
  Checkout::Messages messages{};
  std::vector<Checkout::Check> checks;  // each until it has been made
  double patience = 0;  // until when the game server may take to hear of the last one

  ~Order() override { StopWheel(); }
  void StopWheel();
  bool IsOf(const Object* who, const PurchaseModel& what) const;
  bool IsWanted() const;
  bool CanBuyAgain() const;
  void Watch();
  void Start(bool connected);
  void OnSettled(const PurchaseResult& result);
};

constexpr double kLongestWait = 10;  // seconds

// For the network, the server or its turn: his last wish.
std::unique_ptr<Order>& waiting = PerWorld();
std::unique_ptr<Order>& atStore = PerWorld();
Ref<Object>& showing = PerWorld();  // the screen on which the last goods still fly

void ShowMessage(const PurchaseResult& result) {
  WGMessagePopup::TellIn(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(), result.title(),
                         result.message());
}

void Finish(std::unique_ptr<Order>& ended, const PurchaseResult& result) {
  const std::unique_ptr<Order> order = std::move(ended);
  order->StopWheel();  // first, as the asker may switch the button off
  if (!order->asker) return;
  if (result.needsMessage() && order->messages == Checkout::kShowsMessages) ShowMessage(result);
  if (order->then) order->then(result);
}

void Later(Action action, float seconds = 0) {
  if (auto* execution = AsyncExecution::Instance()) execution->Async(std::move(action), seconds);
}

void Order::StopWheel() {
  if (const Ref turning = std::exchange(button, nullptr)) turning->WaitingStatus(false);
}

bool Order::IsOf(const Object* who, const PurchaseModel& what) const {
  return asker == who && purchase.id == what.id;
}

// Not by who has begun something else or closed the window meanwhile, nor once the offer itself has
// gone.
bool Order::IsWanted() const {
  if (!asker || !place || begun != Input::begun()) return false;
  const auto* const part = dynamic_cast<const Component*>(place.get());
  if (!part) return true;
  const auto* const window = part->object()->GetAbove<KVQWindow>();
  return part->running() && !(window && window->leaving());
}

bool Order::CanBuyAgain() const {
  const auto sku = StoreConfig::Current().GetSku(purchase.id);
  return !sku || App::Purchases()->CanBuyAgain(*sku);
}

// Called off at once, so that he can tap it again.
void Order::Watch() {
  if (waiting.get() != this) return;
  if (!IsWanted()) return Finish(waiting, {PurchaseResult::kCancelled, purchase});
  Later({this, &Order::Watch});
}

void Order::Start(bool connected) {
  const Action again(this, [this] { Start(true); });
  if (!connected) return Finish(waiting, {PurchaseResult::kOffline, purchase});
  if (atStore || showing) return Later(again, 0.1f);
  for (Checkout::Check& next : checks) {
    if (const Checkout::Check check = std::exchange(next, {}))
      return check({this, [this](bool isOffered) {
                      isOffered ? Start(true) : Finish(waiting, {PurchaseResult::kOver, purchase});
                    }});
  }
  if (const double now = Time::realNow(); !CanBuyAgain()) {
    if (patience == 0) patience = now + kLongestWait;
    if (now > patience) return Finish(waiting, {PurchaseResult::kNotYet, purchase});
    ServerHandler::Instance()->RequestDataFlush();
    return Later(again, 0.5f);
  }
  atStore = std::move(waiting);
  if (!PurchaseProxy::Purchase(purchase))
    return Finish(atStore, {PurchaseResult::kFailed, purchase});
  App::Purchases()->settled.Add(this, &Order::OnSettled);
}

void Order::OnSettled(const PurchaseResult& result) {
  if (result.purchase.id == purchase.id) Finish(atStore, result);
}

void TellCancelled(Object* asker, const Checkout::Then& then, const PurchaseModel& purchase) {
  if (then) Later({asker, [then, purchase] { then({PurchaseResult::kCancelled, purchase}); }});
}

// Who has asked for another pack himself hears only of that one.
void MakeRoom(Object* asker) {
  const std::unique_ptr<Order> earlier = std::move(waiting);
  if (earlier && earlier->asker != asker)
    TellCancelled(earlier->asker, earlier->then, earlier->purchase);
}

}  // namespace

void Checkout::Buy(Object* asker, PurchaseModel purchase, Then then, Messages messages,
                   Check check) {
  for (const Order* const order : {waiting.get(), atStore.get()})
    if (order && order->IsOf(asker, purchase)) return;
  PanelryNetworkedButton* const button = PanelryNetworkedButton::told;
  MakeRoom(asker);
  waiting = std::make_unique<Order>();
  Order* const order = waiting.get();
  order->asker = order->place = asker;
  order->begun = Input::begun();
  order->checks = {std::move(check)};
  ChecksOfGoods().Run(purchase, order->checks);
  order->purchase = std::move(purchase);
  order->then = std::move(then);
  order->messages = messages;
  if (button && button->running()) {
    order->place = order->button = button;
    button->WaitingStatus(true);
  }
  Later({order, &Order::Watch});

  NetworkConnectivityPinger* const pinger = NetworkConnectivityPinger::Instance();
  const auto start = [order](bool connected) {
    Later({order, [order, connected] { order->Start(connected); }});
  };
  if (!pinger || pinger->isAnswering())
    return start(pinger && NetworkConnectivityPinger::Connected());
  pinger->OnPingDone.Add(order, start);
  pinger->PingGoogle();
}

void Checkout::GiveWay(const Component* window, const PurchaseResult& result,
                       std::function<bool()> mayReturn,
                       std::function<void(Component& again)> setUp) {
  KVQWindow& own = *window->Get<KVQWindow>();
  // A flyout stands over others, behind which a window would have to wait.
  const bool flyout = dynamic_cast<WGFlyoutWindow*>(&own);
  const auto show = [flyout](std::string_view next) {
    return flyout ? MetaGame().ShowFlyout(next) : MetaGame().ShowNext(next);
  };
  const bool isTaken = result.outcome == PurchaseResult::kPending;
  const auto comeBack = [=, isGone = isTaken || result.outcome == PurchaseResult::kOver,
                         name = window->object()->name(),
                         then = std::exchange(own.Action_OnClose, {})] {
    Component* const again = (mayReturn ? mayReturn() : !isGone) ? show(name) : nullptr;
    if (!again) return then();
    again->Get<KVQWindow>()->Action_OnClose = then;
    if (setUp) setUp(*again);
  };
  WGMessagePopup::TellIn(dynamic_cast<WGMessagePopup*>(show("WGMessagePopup")), result.title(),
                         result.message(), comeBack);
}

bool Checkout::busy() {
  return waiting || atStore;
}

static const Answer buysOrWatches(kAllGames, PlayerHooks::Get().isAboutToHaveSomething, [] {
  const auto* const ads = ApplovinMaxPlugin::Instance();
  return Checkout::busy() || (ads && ads->showingVideo());
});

bool Checkout::IsWaitingIn(const SceneObject* window) {
  const auto* const part = waiting ? dynamic_cast<Component*>(waiting->place.get()) : nullptr;
  return part && (part->object() == window || part->object()->IsBelow(window));
}

bool Checkout::isShowing() {
  return bool(showing);
}

bool Checkout::isAskerThere() {
  return atStore && atStore->asker;
}

void Checkout::SetShowing(Object* screen, bool shows) {
  if (shows)
    showing = screen;
  else if (showing == screen)
    showing = nullptr;
}
