#pragma once
// What a run has bought: hints and continues. Each is had when its level ends. A run is not saved,
// so who leaves before that finds the next one paid.
//
//   const Decimal cost = session.GetCurrentHintCost();  // 0: it is paid
//   if (RunPurchases::BuyHint(cost, TrackerPurchasePoints::MG_WordJumble_Hint_OOC)) GiveHint();

#include "engine/data/Decimal.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <string_view>

class Label;

namespace KVQ::Minigames {

class RunPurchases {
 public:
  static constexpr std::string_view kHint = "hint", kContinue = "continue";

  static Decimal Due(std::string_view what, const Decimal& price);
  static bool Buy(std::string_view what, const Decimal& price);  // false: too few coins
  // The same, and who has too few finds himself in the store. Give it afterwards: it may end the
  // level.
  static bool BuyHint(const Decimal& price, TrackerPurchasePoints outOfCoins);
  // On the hint's button, in each frame: what he has found himself is free (HintPlaces.h), and that
  // goes by the letters that he has just set.
  static void ShowHintCost(Label& label, const Decimal& cost, bool isFound);

  // ---- for the frame ----
  static void LevelEnded();
  static void RunLeft();
};

}  // namespace KVQ::Minigames
