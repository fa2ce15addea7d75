/*
 * Keeps requests to the server in a stored list until each has a clear answer. Place charges the
 * price if there is one, appends the order and saves the list; SendAll then sends those that need
 * not wait for an earlier one, be it at once, after a short delay or on the regular retry.
 * OnAnswer drops a settled order, refunds a refused price and has the next one sent, while an
 * unclear answer leaves the order in the list to go out again under the same id.
 */
#include "app/due/Orders.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/play/Driver.h"
#include "engine/play/Settings.h"
#include "net/ServerHandler.h"

#include <algorithm>

DESCRIBE(Orders, Component) {}
static const SceneManager<Orders> ordersManager(kAllGames, "Orders", SceneType::Bootstrap, 72);

static constexpr std::string_view kNews = "news";  // a timer, until what is only told goes out

std::string Orders::NewId() {
  static int number = 0;  // of several in one moment
  return Concat(Clock::utcNow().unixMilliseconds(), "-", ++number);
}

static const DriverAwaits news([] {
  return Orders::Instance() && Orders::Instance()->HasTimer(kNews);
});

void Orders::InitKestrelSingleton() {
  constexpr float kSecondsBetweenTries = 15;
  object()->Survive();
  const Json stored = CKeystash::GetJson(kOpen);
  // Only the id and the order itself are stored; callback and progress flags take their defaults
  // after a restart.
  for (const Json& order : stored) {
    const Json& price = order["price"];
    open_.push_back({order["id"].Text(),
                     {order["path"].Text(), order["body"],
                      price.IsNull() ? std::nullopt : std::optional(Price::Decode(price)),
                      order["verb"].Text("POST"), order["row"].Text(), order["if_refused"].Text(),
                      order["is_paid"].Bool()}});
  }
  Every(kSecondsBetweenTries, "send again", {this, &Orders::SendAll});
  SendSoon();
}

void Orders::Save() const {
  Json stored = Json::EmptyArray();
  for (const Open& open : open_)
    stored.Add(Json()
                   .Set("id", open.id)
                   .Set("path", open.order.path)
                   .Set("body", open.order.body)
                   .Set("price", open.order.price ? open.order.price->Encode() : Json())
                   .Set("verb", open.order.verb)
                   .Set("row", open.order.row)
                   .Set("if_refused", open.order.ifRefused)
                   .Set("is_paid", open.order.isPaid));
  CKeystash::SetJson(kOpen, stored);
}

bool Orders::Place(const Order& order, JsonApiRequester::OnComplete answered) {
  Orders* const all = Instance();
  const bool canSend = App::Player()->IsKnownToServer() && App::ApiRequester()->Reachable();
  // Charge stands last, so a price is taken only when the order can be placed. An order without a
  // price is accepted offline too and waits in the list.
  if (!all || (order.price && (!canSend || !order.price->Charge()))) return false;
  all->open_.push_back({.id = NewId(), .order = order, .answered = answered, .late = false});
  all->open_.back().order.body.Set("user_id", App::Player()->id);
  all->Save();
  order.price ? all->SendAll() : all->SendSoon();
  return true;
}

std::vector<Json> Orders::AllOpen(std::string_view pathEnd, std::string_view row) {
  std::vector<Json> bodies;
  if (const Orders* const all = Instance())
    for (const Open& open : all->open_)
      if (open.order.path.ends_with(pathEnd) && (row.empty() || open.order.row == row))
        bodies.push_back(open.order.body);
  return bodies;
}

// Of what is only told, the last one says how things stand.
static bool MustFollow(const Orders::Order& order, const Orders::Order& earlier) {
  // An order with a row waits only for earlier ones of the same row. Without a row it waits for
  // unpriced ones to the same path, so two priced orders there can be under way together.
  if (!order.row.empty()) return order.row == earlier.row;
  return !earlier.price && earlier.path == order.path;
}

bool Orders::IsNext(const Open& open) const {
  // New orders are appended to one vector, so a lower address means an earlier order; it blocks
  // until it is erased.
  return !open.underWay && std::ranges::none_of(open_, [&](const Open& other) {
    return &other < &open && MustFollow(open.order, other.order);
  });
}

// What an order tells of is saved in one with it, after the frame.
void Orders::SendSoon() {
  constexpr float kTimeToSave = 0.25f;
  // A running timer is left alone, so several orders within the 0.25 seconds share one round of
  // sending.
  if (!HasTimer(kNews)) After(kTimeToSave, kNews, {this, &Orders::SendAll});
}

void Orders::SendAll() {
  // Local settings are written first; if that fails, nothing is sent and a later try starts over.
  if (open_.empty() || !App::Player()->IsKnownToServer() || !Settings::FlushNow()) return;
  for (Open& open : open_)
    if (IsNext(open))
      (open.order.price || open.order.isPaid) && !open.isSaved ? SaveFirst(open) : Send(open);
}

// This device may be lost at any moment. So the save goes first, with the price and all orders.
void Orders::SaveFirst(Open& open) {
  if (!App::ApiRequester()->Reachable()) return;
  open.underWay = true;
  std::vector<std::string> ids;
  // Orders placed while the flush is under way are not in this list and so do not count as saved.
  for (const Open& one : open_) ids.push_back(one.id);
  const auto onAnswer = [this, id = open.id, ids](bool isSettled) {
    if (!isSettled) return OnAnswer(id, {});
    for (Open& one : open_) one.isSaved |= std::ranges::count(ids, one.id) > 0;
    // Looked up by id, as open_ may have grown and moved its elements since.
    Send(*std::ranges::find(open_, id, &Open::id));
  };
  ServerHandler::Instance()->RequestDataFlush(true, false, {this, onAnswer});
}

void Orders::Send(Open& open) {
  const JsonApiRequester::OnComplete answered = {
      this, [this, id = open.id](const Json& answer) { OnAnswer(id, answer); }};
  Json body = open.order.body;
  body.Set("order_id", open.id);
  // What a newcomer did was placed before he had one.
  if (Trim(body["user_id"].Text()).empty()) body.Set("user_id", App::Player()->id);
  open.underWay = true;
  const std::string path = Format(open.order.path, EscapeUrl(body["user_id"].Text()));
  App::ApiRequester()->Do(open.order.verb, path, body, answered);
}

// Whether the server has surely done it, or surely never will.
static bool IsClear(const Json& answer) {
  if (answer.empty()) return false;
  if (answer["errors"][size_t{0}] != Json("WebException")) return true;
  // With a WebException, 404 and 500 are clear, while 0, 408 and 503 leave the order open for
  // another try.
  const int status = answer["error_status"].Int();
  const bool isAsked = status >= 400 && status != 408;  // below: what went wrong on the way
  return isAsked && (status < 502 || status > 504);
}

// His other devices may have sent it as well, or still have it open.
static void Settle(const Price& price, const std::string& order, bool accepted) {
  const std::string id = Concat(Ledger::kOrder, order);
  // An order already in the ledger is not refunded a second time.
  if (Ledger::Has(id)) return;
  const Ledger::Once once(id);
  if (!accepted) price.Refund();
}

void Orders::OnAnswer(const std::string& id, Json answer) {
  const auto found = std::ranges::find(open_, id, &Open::id);
  // The placer's callback hears only the first answer, clear or not. If that was a 503, a later
  // success goes to SettledLate instead.
  const bool wasLate = std::exchange(found->late, true);
  const auto answered = std::exchange(found->answered, {});
  found->underWay = false;
  if (!answer.empty()) answer.Set("order_id", id);
  // Copied, since erase destroys the element.
  const Order order = found->order;
  if (IsClear(answer)) {
    open_.erase(found);
    {
      const Deeds::TimePasses noDeed;
      Save();
    }
    if (order.price) Settle(*order.price, id, answer["success"].Bool(true));
    SendSoon();  // the next one
    if (wasLate) return SettledLate().Run(order, answer);
  }
  answered(answer.empty() ? Json() : answer);
}
