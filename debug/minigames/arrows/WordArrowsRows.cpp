#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/arrows/ArrowWheelGameManager.h"

using Game = KVQ::Minigames::ArrowWheel::ArrowWheelGameManager;

static constexpr const char* kElsewhere = "Only in Word Arrows.";

static const DebugText level("GetWordArrowsLevelInfo", [] {
  return Game::Instance() ? Game::CurrentLevelInfo() : kElsewhere;
});

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Word Arrows Hacks");
  rows.Hud("WordArrowsDisplayLevelInfo", "Current Level Info", 27, "Current Level Info",
           "GetWordArrowsLevelInfo")
      .Needs(Game::Instance, kElsewhere)
      .HidesPanel();
});
