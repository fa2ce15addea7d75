#pragma once
// Sums up one visit to the slot screen, and tells tracking when the player leaves it.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"

namespace Larderlux {

class SlotsGameSessionEventTracker : public KestrelSingleton<SlotsGameSessionEventTracker> {
 public:
  static void AddSpinBet(int spinBet);
  static void AddCoins(const Decimal& coins);
  static float averageSpinBet();

  void SessionStarted();
  void SessionComplete();

 protected:
  void InitKestrelSingleton() override;
};

}  // namespace Larderlux
