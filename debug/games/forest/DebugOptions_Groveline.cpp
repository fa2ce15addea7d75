// The home page of the forest game. Its chests and its raids add rows from their own folders.

#include "app/NotificationCenter.h"
#include "common/Bits.h"
#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "words/challenge/WGChallengeWordsManager.h"

#include <algorithm>

namespace {

using namespace Groveline;

// Gathers the rows of the forest page and the small functions behind them. A row either takes its
// definition from the main page by member name, opens another page, or binds a getter, setter or
// action that receives the live player or forest manager as its argument. The chest switch is
// computed from three tutorial bits, while the shield and level actions change the model and then
// flush the player's data.
constexpr FtuxId kChestLessons[] = {FtuxId::Raid, FtuxId::Attack, FtuxId::Shield};

// True as soon as one of the three lessons is unlearned, so a player who knows Raid and Attack but
// not Shield still reads as being taught.
bool TeachesChests(GVQPlayer& player) {
  return !std::ranges::all_of(kChestLessons, [&](FtuxId id) { return player.HasLearned(id); });
}

void SetTeachesChests(GVQPlayer& player, bool teaches) {
  // The bits mean learned, the switch means still to teach, hence the negation: switching on
  // clears the three bits, switching off sets them.
  for (const FtuxId lesson : kChestLessons)
    player.tutorialCompleted = SetUnsetBit(player.tutorialCompleted, int(lesson), !teaches);
}

// The raid server is told of these two: it decides by its own copy whether an attack is blocked.
void ResetShields(GVQPlayer& player) {
  player.shields = 0;
  // Sent after the write, so that a listener reading the balance finds zero.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnShieldBalanceUpdated");
  ForestHooks::Get().flushPlayerData.Run();
}

void SetForestLevel(GVQForestManager& forests, int level) {
  forests.Hack_SetForestLevel(level);
  ForestHooks::Get().flushPlayerData.Run();
}

class DebugOptions_Groveline : public BrannochDebugOptionsParent<DebugOptions_Groveline> {
  void List(DebugRows& rows) override {
    rows.In("Logs");
    rows.AsOnMain("CopyErrors", 0);
    rows.AsOnMain("ShareErrors", 0);

    ListHomeRows(rows);
    rows.AsOnMain("GameOfTheDayMenu", 4);
    rows.AsOnMain("GenericUIs", 5);
    rows.AsOnMain("DailyChallenge", 303);
    rows.Opens("ShowEventHacks", "Events", 304, "DebugOptions_GameEvents_GVQ");

    rows.In("Game");
    rows.AsOnMain("GrantExtraWord", 100);
    rows.AsOnMain("RestartLevel", 107);
    rows.AsOnMain("CompleteLevel", 108);
    rows.AsOnMain("CompleteChapter", 109);
    rows.AsOnMain("DisplayLevelInfo", 110);
    rows.AsOnMain("LevelsSkipped", 114);
    rows.AsOnMain("ExtraReqWordsHUD", 201);

    rows.In("Challenge Words");
    rows.Edits("PlayChallengeWords", "Play in level", 114,
               &WGChallengeWordsManager::QAHACK_forceThisLevel);

    rows.In("Chest");
    rows.Edits("EnableChestFtux", "Raids/Attacks/Shields FTUX", 117, TeachesChests,
               SetTeachesChests);
    rows.Button("ResetShields", "Clear Shields", 117, ResetShields);

    rows.In("Forest");
    rows.Edits("ForestLevel", "Forest Level", 100, &GVQForestManager::CurrentForestLevel,
               SetForestLevel)
        .Range(1, 50);

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

const DebugPage::Entry<DebugOptions_Groveline> page(Games{GameId::Groveline});

}  // namespace
