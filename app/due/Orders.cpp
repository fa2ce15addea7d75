#include "app/due/Orders.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/CKeystash.h"
#include "engine/data/Clock.h"
#include "engine/play/Settings.h"
#include "net/ServerHandler.h"

#include <algorithm>

DESCRIBE(Orders, Component) {}
static const SceneManager<Orders> ordersManager(kAllGames, "Orders", SceneType::Bootstrap, 72);

static constexpr std::string_view kOpenOrdersKey = "orders_open";

Steps<const Orders::Order&, const Json&>& Orders::SettledLate() {
  static auto& steps = *new Steps<const Order&, const Json&>;
  return steps;
}

std::string Orders::NewId() {
  static int number = 0;  // of several in one moment
  return Concat(Clock::utcNow().unixMilliseconds(), "-", ++number);
}

void Orders::InitKestrelSingleton() {
  constexpr float kSecondsBetweenTries = 15;
  object()->Survive();
  const Json stored = CKeystash::GetJson(kOpenOrdersKey);
  for (const Json& order : stored)
    open_.push_back(
        {order["id"].Text(), {order["path"].Text(), order["body"], Price::Decode(order["price"])}});
  Every(kSecondsBetweenTries, "send again", {this, &Orders::SendAgain});
}

void Orders::Save() const {
  Json stored = Json::EmptyArray();
  for (const auto& [id, order, answered, underWay, late] : open_)
    stored.Add(Json()
                   .Set("id", id)
                   .Set("path", order.path)
                   .Set("body", order.body)
                   .Set("price", order.price.Encode()));
  CKeystash::SetString(kOpenOrdersKey, stored.Write());
}

static bool CanSend() {
  return App::ApiRequester()->Reachable() && ServerHandler::AllowServerConnection();
}

bool Orders::Place(const Order& order, JsonApiRequester::OnComplete answered) {
  Orders* const all = Instance();
  if (!all || !CanSend() || !order.price.Charge()) return false;
  all->open_.push_back({.id = NewId(), .order = order, .answered = answered, .late = false});
  all->Save();
  Settings::FlushNow();  // before the server can know of it
  all->Send(all->open_.back());
  return true;
}

bool Orders::IsOpen(std::string_view pathEnd) {
  return Instance() && std::ranges::any_of(Instance()->open_, [=](const Open& open) {
           return open.order.path.ends_with(pathEnd);
         });
}

void Orders::SendAgain() {
  if (!CanSend()) return;
  for (Open& open : open_)
    if (!open.underWay) Send(open);
}

void Orders::Send(Open& open) {
  Json body = open.order.body;
  body.Set("order_id", open.id);
  open.underWay = App::ApiRequester()->DoPost(
      open.order.path, body,
      {this, [this, id = open.id](const Json& answer) { OnAnswer(id, answer); }});
}

// Whether the server has surely done it, or surely not.
static bool IsClear(const Json& answer) {
  if (!answer.IsObject()) return false;
  if (answer["errors"][size_t{0}] != Json("WebException")) return true;
  const int status = answer["error_status"].Int();
  const bool isAsked = status >= 400 && status != 408;  // below: what went wrong on the way
  return isAsked && (status < 502 || status > 504);
}

void Orders::OnAnswer(const std::string& id, const Json& answer) {
  const auto found = std::ranges::find(open_, id, &Open::id);
  const bool wasLate = std::exchange(found->late, true);
  const auto answered = std::exchange(found->answered, {});
  found->underWay = false;
  if (IsClear(answer)) {
    const Order order = found->order;
    open_.erase(found);
    Save();
    if (!answer["success"].Bool(true)) order.price.Refund();
    if (wasLate) return SettledLate().Run(order, answer);
  }
  answered(answer);
}
