#pragma once
// What a hint costs now. The one answer to this question: buttons show it, the gate compares the
// player's coins with it, and it is what is charged in the end.

#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <string>
#include <string_view>

enum class HintKind { Regular, Picker, Mega };

struct HintPrice {
  static HintPrice Of(HintKind kind);

  HintKind kind;
  Decimal coins;                     // never below 0
  Json facts = Json::EmptyObject();  // what lowered it, for tracking

  void Lower(const Decimal& discount, std::string_view reason = {});
  std::string Text() const;  // for labels

  bool Affordable() const;
  void OfferCoins() const;  // when it is not
  void Charge() const;
};
