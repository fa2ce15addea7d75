#pragma once
// What a run has bought: hints and continues. Each is had when its level ends. A run is not saved,
// so who leaves before that finds the next one paid.
//
//   const Decimal cost = session.GetCurrentHintCost();  // 0: it is paid
//   RunPurchases::Buy(RunPurchases::kHint, cost, "MG Whack HINT");

#include "engine/data/Decimal.h"

#include <string_view>

namespace KVQ::Minigames {

class RunPurchases {
 public:
  static constexpr std::string_view kHint = "hint", kContinue = "continue";

  static Decimal Due(std::string_view what, const Decimal& price);
  static void Buy(std::string_view what, const Decimal& price, std::string_view source);

  // ---- for the frame ----
  static void LevelEnded();
  static void RunLeft();
};

}  // namespace KVQ::Minigames
