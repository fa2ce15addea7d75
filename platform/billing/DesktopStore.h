#pragma once
// The app store of a desktop, which charges no money. Its books are billing.json beside the save:
// it holds a purchase until the game consumes it, renews a subscription every week until that is
// cancelled, and tells the local server of subscriptions as a real store would.

#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class DesktopStore {
 public:
  struct Listing {
    std::string title, game, packageName;
    int cents = 0;
    int trialDays = 0;  // for who has never subscribed in this game

    std::string price() const;
  };
  using Shelf = std::optional<Listing> (*)(std::string_view sku);
  static void Stock(Shelf shelf);
  static std::optional<Listing> Find(std::string_view sku);
  static int TrialDays(const Listing& listing);  // that this player would get

  enum class Payment {
    kPaid,
    kPending,
    kUnreported,  // paid, but the game hears of it only after its next start
  };
  struct Order {
    std::string sku;
    std::string player;  // as the game calls him; empty for one whom it doesn't know by name
    bool subscription = false;
  };
  // Purchases are given as the plugin reports them.
  static Json Sell(const Order& order, const Listing& listing, Payment payment);
  static bool Holds(std::string_view sku);
  static Json History();
  static void GameStarted();
  // False for a token that is not of a paid purchase.
  static bool Consume(std::string_view token);
  static bool Acknowledge(std::string_view token);

  // ---- what happens outside the game ----
  static Json PayPending();  // those that are paid now
  static int DropPending();  // how many
  static int Unsubscribe();  // they end with the period that is paid
  // A line for each product that was ever paid: "sku", "paid" (how often), "held".
  static std::vector<Json> Sales();
};
