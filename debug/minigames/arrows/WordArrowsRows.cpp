/*
 * Registers a text about the current level of the arrow wheel minigame and adds a row to the
 * minigames page that shows it. The two are tied only by the name GetWordArrowsLevelInfo, so a
 * change to one spelling needs the other.
 */
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/arrows/ArrowWheelGameManager.h"

static constexpr const char* kElsewhere = "Only in Word Arrows.";

// Tests the instance itself and does not rely on the condition of the row.
static const DebugText level("GetWordArrowsLevelInfo", [] {
  return KVQ::Minigames::ArrowWheel::ArrowWheelGameManager::Instance()
             ? KVQ::Minigames::ArrowWheel::ArrowWheelGameManager::CurrentLevelInfo()
             : kElsewhere;
});

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Word Arrows Hacks");
  rows.Hud("WordArrowsDisplayLevelInfo", "Current Level Info", 27, "Current Level Info",
           "GetWordArrowsLevelInfo")
      .Needs(KVQ::Minigames::ArrowWheel::ArrowWheelGameManager::Instance, kElsewhere)
      .HidesPanel();
});
