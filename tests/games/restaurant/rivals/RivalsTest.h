/*
 * Gives tests short access to the rivals' manager, its data and its schedule. The accessors
 * dereference the shared instance, so it must exist when they are called.
 */
#pragma once
// The slot screen of a taught player in restaurant 5, with rivals.

#include "games/restaurant/rivals/LDQNewsPopup.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"
#include "tests/games/restaurant/SlotScreenTest.h"

namespace Larderlux {

class RivalsTest : public SlotScreenTest {
 protected:
  RivalsTest() { AnswerPayouts(nullptr); }

  static LDQRaidAttackManager& Hub() { return *LDQRaidAttackManager::Instance(); }
  static LDQRaidAttackDataController& Data() { return *Hub().Data; }
  static LDQRaidAttackScheduleController& Schedule() { return *Hub().ScheduleAPI; }
  // The given state is laid over the defaults, so {"shields": 2} still leaves 12 things built.
  void Begin(std::string_view state = "{}") {
    SlotScreenTest::Begin(R"({"level": 5, "built": 12, "coins": 5000000, "spins": 100})");
    Set(state);
  }
};

}  // namespace Larderlux
