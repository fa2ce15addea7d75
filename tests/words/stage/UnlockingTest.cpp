// What comes, goes and opens with the player's level.

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"
#include "ui/stage/ToggleEnabledByPlayerLevel.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

// Adds a lock of its own to the one by level: the feature is locked if either says so. It also
// keeps every state it is given, in order.
struct Gate : WGUnlockableUIElementByLevel {
  bool closed = false;
  int taps = 0;
  std::vector<UiLockedState> states;

  bool FeatureLocked() const override {
    return closed || WGUnlockableUIElementByLevel::FeatureLocked();
  }
  void OnClickUnlocked() override { ++taps; }
  void SetNewState(UiLockedState state) override { states.push_back(state); }
};
DESCRIBE(Gate, WGUnlockableUIElementByLevel) {}

using UnlockingTest = GameTest;

TEST_F(UnlockingTest, AnEntryIsHiddenThenLockedThenOpen) {
  Enter(SceneType::Lobby);
  SceneObject* const entry = Resources::Make("ui/stage/dockEntry", Scenes::FindObject("Dock"));
  entry->SetName("Gate");
  // Inactive until both levels are set, so that the component does not start with its default
  // ones.
  entry->SetActive(false);
  Gate& gate = *entry->Add<Gate>();
  gate.unhideLevel = 2;
  gate.unlockLevel = 3;
  entry->SetActive(true);
  Wait(1);
  EXPECT_FALSE(Sees("Gate"));

  MetaGame().SetPlayerLevel(2);
  Wait(1);
  Tap("Gate/Lock");
  Wait(1);
  EXPECT_TRUE(Sees("\"Unlocks at level 3\""));
  Tap("Menu");
  Wait(0.5);
  EXPECT_FALSE(Sees("\"Unlocks at level 3\"")) << "above the menu";
  Tap("Close");
  MetaGame().SetPlayerLevel(3);
  Wait(4);
  Tap("Gate");
  EXPECT_EQ(gate.taps, 1);

  // The tap comes before the lock has been drawn, so the click itself has to ask whether the
  // feature is locked, not rely on the state last shown.
  gate.closed = true;  // between two checks
  Tap(entry->worldPosition());
  EXPECT_EQ(gate.taps, 1);
  Wait(1);
  EXPECT_TRUE(Sees("Gate/Lock"));
  gate.closed = false;
  Wait(1);
  Tap("Gate");
  EXPECT_EQ(gate.taps, 2);
  using enum WGUnlockableUIElement::UiLockedState;
  // One item for each change and none for checks that found the same state. The last two come from
  // closing the gate and opening it again.
  EXPECT_EQ(gate.states, (std::vector{Hidden, Locked, Unlocked, Locked, Unlocked}));
}

TEST_F(UnlockingTest, TheRulesAreAtHandFromTheTutorialsEndUntilTheGoalsCome) {
  for (const auto& [level, there] : {std::pair(1, false), {3, true}, {60, false}}) {
    MetaGame().SetPlayerLevel(level);
    Enter(SceneType::Game);
    Wait(1);
    EXPECT_EQ(Sees("RulesButton"), there) << level;
  }
  MetaGame().SetPlayerLevel(3);
  // The scene stays as it was entered at level 60, without the button. No time passes after the
  // notification, so the button must appear as part of handling it.
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, ToggleEnabledByPlayerLevel::ON_REFRESH_NOTIFICATION);
  EXPECT_TRUE(Sees("RulesButton"));
}

}  // namespace
