#pragma once
// What a server does for a price. The price is taken and the order saved before it goes out. Should
// no answer come, it is sent again under the same id, also in later runs of the game, until it is
// known to be done or refused; the server does each id once, and a refusal brings the price back.
//
//   Orders::Place({"/api/books/7", body, {50, CurrencyType::gems, "Book"}},
//                 {this, &Shelf::OnAnswer});

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/due/Price.h"
#include "net/JsonApiRequester.h"

class Orders : public KestrelSingleton<Orders> {
 public:
  struct Order {
    std::string path;  // of the game server, by POST
    Json body;         // with the player's "user_id"
    Price price;
  };

  // False, and nothing happened, when the player cannot pay or the server be reached. Else
  // `answered` hears the outcome once; that no answer came is one, and the order then goes on.
  static bool Place(const Order& order, JsonApiRequester::OnComplete answered);
  static bool IsOpen(std::string_view pathEnd);  // one of that kind is not settled yet
  // It came: the order, and the answer.
  static Steps<const Order&, const Json&>& SettledLate();
  static std::string NewId();

 protected:
  void InitKestrelSingleton() override;

 private:
  struct Open {
    std::string id;
    Order order;
    JsonApiRequester::OnComplete answered;
    bool underWay = false, late = true;
  };

  void SendAgain();
  void Send(Open& open);
  void OnAnswer(const std::string& id, const Json& answer);
  void Save() const;

  std::vector<Open> open_;
};
