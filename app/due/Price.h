#pragma once
// What something costs the player.
//
//   const Price price{120, CurrencyType::credits, "Club Creation"};
//   if (!price.Charge()) return OpenStore();

#include "app/econ/CurrencyController.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <string>

struct Price {
  Decimal amount;
  CurrencyType currency = CurrencyType::credits;  // or gems
  std::string source;                             // for tracking

  bool CanPay() const;
  bool Charge() const;  // false, and nothing taken, when the player has less
  void Refund() const;

  Json Encode() const;
  static Price Decode(const Json& price);
};
