#pragma once
// What a hint costs now. The one answer to this question: buttons show it, the gate asks whether
// the player can pay it, and it is what is charged in the end.

#include "app/due/Price.h"

#include <string>
#include <string_view>

enum class HintKind { Regular, Picker, Mega };

struct HintPrice {
  static HintPrice Of(HintKind kind);

  HintKind kind;
  Price price;  // never below 0; its facts tell what lowered it

  void Lower(const Decimal& discount, std::string_view reason = {});
  std::string Text() const;  // for labels

  bool Affords() const;  // else the player is led to the store, and back to the level
  void Charge() const;   // and tells who follows paid hints
};
