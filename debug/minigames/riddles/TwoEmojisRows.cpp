/*
 * Registers two texts about the two emojis minigame, its level and its word pool, and adds a row
 * for each to the minigames page. Rows and texts are joined only by name, so the names must be
 * changed in pairs.
 */
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/riddles/TwoEmojisManager.h"

static constexpr const char* kElsewhere = "Only in Two Emojis.";

// The method is a template argument, so each use is a plain function that the table below can
// hold. It calls the method on the running game, or gives the fallback text when there is none.
template <auto report>
static std::string Of() {
  return KVQ::Minigames::TwoEmojis::TwoEmojisManager::Instance()
             ? (KVQ::Minigames::TwoEmojis::TwoEmojisManager::Instance()->*report)()
             : kElsewhere;
}

static const DebugText texts[] = {
    {"GetTwoEmojisLevelInfo", Of<&KVQ::Minigames::TwoEmojis::TwoEmojisManager::CurrentLevelInfo>},
    {"GetTwoEmojisPool", Of<&KVQ::Minigames::TwoEmojis::TwoEmojisManager::ReturnWordPool>}};

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Two Emojis Hacks");
  rows.Hud("TwoEmojisDisplayLevelInfo", "Current Level Info", 28, "Current Level Info",
           "GetTwoEmojisLevelInfo")
      .Needs(KVQ::Minigames::TwoEmojis::TwoEmojisManager::Instance, kElsewhere)
      .HidesPanel();
  rows.Hud("TwoEmojisDisplayLevelPool", "Show Current Level Pool", 28,
           "Current Level Pool + Used Levels", "GetTwoEmojisPool")
      .Needs(KVQ::Minigames::TwoEmojis::TwoEmojisManager::Instance, kElsewhere)
      .HidesPanel();
});
