#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/riddles/TwoEmojisManager.h"

using Game = KVQ::Minigames::TwoEmojis::TwoEmojisManager;

static constexpr const char* kElsewhere = "Only in Two Emojis.";

template <auto report>
static std::string Of() {
  return Game::Instance() ? (Game::Instance()->*report)() : kElsewhere;
}

static const DebugText texts[] = {{"GetTwoEmojisLevelInfo", Of<&Game::CurrentLevelInfo>},
                                  {"GetTwoEmojisPool", Of<&Game::ReturnWordPool>}};

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Two Emojis Hacks");
  rows.Hud("TwoEmojisDisplayLevelInfo", "Current Level Info", 28, "Current Level Info",
           "GetTwoEmojisLevelInfo")
      .Needs(Game::Instance, kElsewhere)
      .HidesPanel();
  rows.Hud("TwoEmojisDisplayLevelPool", "Show Current Level Pool", 28,
           "Current Level Pool + Used Levels", "GetTwoEmojisPool")
      .Needs(Game::Instance, kElsewhere)
      .HidesPanel();
});
