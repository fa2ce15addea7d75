#pragma once
// What something costs the player, and the one way in which he pays. Who has less is refused; where
// that leads to the store, WGStoreProxy::Charge does both.
//
//   const Price price{50, CurrencyType::gems, "Book Pack"};
//   if (!price.Charge()) return TellNotEnough();

#include "app/econ/CurrencyController.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <string>

struct Price {
  Decimal amount;
  CurrencyType currency = CurrencyType::credits;  // or gems, or goldenCurrency
  std::string source = {};                        // for tracking
  Json facts = {};                                // adds to it; nothing to that of gems
  bool animated = false;                          // counters of coins count down
  // On another of his devices he pays it, too, unless one of these says otherwise.
  std::string once = {};       // names what he has only once, such as a book: he pays it once
  bool staysWithSave = false;  // comes back where that with what it has bought, such as lives, goes
  std::string helpsIn = {};    // the key of a GameInPlay: comes back so until that is over

  bool CanPay() const;
  // False, and nothing taken, when the player has less. What is free today is tracked, too; where
  // nothing is due, don't charge.
  bool Charge() const;
  void Refund() const;

  Json Encode() const;
  static Price Decode(const Json& price);
};
