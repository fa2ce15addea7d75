#pragma once
// The slot screen of a player who has been taught everything, offline and without windows in the
// way. Rivals are left out, so every payout ends by itself.

#include "app/behavior/MetaGameBehavior.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "tests/games/restaurant/LarderluxTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {

class SlotScreenTest : public LarderluxTest {
 protected:
  SlotScreenTest() {
    AnswerPayouts([] { return false; });
  }
  ~SlotScreenTest() override {
    AnswerPayouts(nullptr);
    RestaurantHooks::Get().showFTUX.answer = nullptr;
  }
  static void AnswerPayouts(bool (*answer)()) {
    SlotHooks& hooks = SlotHooks::Get();
    hooks.showAttackScreen.answer = hooks.showRaidScreen.answer = answer;
    hooks.showShieldPopup.answer = answer;
  }

  static LDQSlotUIManager& Screen() { return *LDQSlotUIManager::Instance(); }
  void Set(std::string_view state) { Do(Concat("restaurant ", state)); }
  // `state` as the driver's command takes it.
  void Begin(std::string_view state) {
    Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
    Start();
    Wait(3);
    Set(R"({"taught": true})");
    Set(state);
    ASSERT_FALSE(WGWindowManager::Instance()->HasQueuedWindows());
  }
  void AwaitEnd() {
    ASSERT_TRUE(Until([] { return !Screen().Spinning(); }));
  }
  void SpinFor(std::string_view payout) {
    Set(Concat(R"({"next": ")", payout, "\"}"));
    Tap("Spin");
  }
};

}  // namespace Larderlux
