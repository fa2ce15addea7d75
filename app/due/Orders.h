#pragma once
// What the server must have, once: done for a price, or only told. It is saved before it goes out.
// Should no answer come, it is sent again under the same id, also in later runs of the game, until
// it is known to be done or refused. The server decides about each id once, whichever of his
// devices asks.
//
//   Orders::Place({"/api/books/7", body, Price{50, CurrencyType::gems, "Book"}},
//                 {this, &Shelf::OnAnswer});
//   Orders::Place({"/api/books/7/read", body});
//
// A price is taken first, and comes back with a refusal. What has none is kept offline, too, and
// goes out in its order. What was paid for goes out once the server has the save with the price.
//
// What the player wishes may depend on his wish before: joining one club, then another. Such orders
// name their row. They go out one after another, so that his last one holds.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/due/Price.h"
#include "net/JsonApiRequester.h"

#include <optional>

class Orders : public KestrelSingleton<Orders> {
 public:
  struct Order {
    std::string path;  // of the game server; {0} is his id
    Json body = {};    // goes out with "user_id" and "order_id"
    std::optional<Price> price = {};
    std::string verb = "POST";  // or "PUT", "DELETE"
    std::string row = {};
    std::string ifRefused = {};  // what to tell him then, should nobody wait for it any more
    bool isPaid = false;         // for a price that was taken before, and stays so
  };

  // False, and nothing happened, when the player cannot pay or the server be reached. Else
  // `answered` hears the outcome once; that no answer came is one, and the order then goes on. An
  // answer tells by "order_id" which one it is for, on all his devices.
  static bool Place(const Order& order, JsonApiRequester::OnComplete answered = {});
  static constexpr std::string_view kOpen = "orders_open";  // the setting with all of them
  // The bodies of those that are not settled yet, in all rows or one.
  static std::vector<Json> AllOpen(std::string_view pathEnd, std::string_view row = {});
  static bool IsOpen(std::string_view pathEnd) { return !AllOpen(pathEnd).empty(); }
  // It came: the order, and the answer.
  static inline Lasting<Steps<const Order&, const Json&>> SettledLate;
  void SendAll();  // at once, as when the player leaves
  static std::string NewId();

 protected:
  void InitKestrelSingleton() override;

 private:
  struct Open {
    std::string id;
    Order order;
    JsonApiRequester::OnComplete answered;
    bool underWay = false, late = true, isSaved = false;
  };

  bool IsNext(const Open& open) const;
  void SendSoon();
  void SaveFirst(Open& open);
  void Send(Open& open);
  void OnAnswer(const std::string& id, Json answer);
  void Save() const;

  std::vector<Open> open_;
};
