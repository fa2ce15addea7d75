// The home page of the block puzzle.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "common/GenericStringExtentions.h"
#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "engine/data/Log.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"

namespace {

using namespace Tessarock;

// Shared by the rows' conditions and FailLevel, so a tester reads the same reason in both places.
constexpr const char* kInTutorial = "Hack usable only after completing FTUX levels.";
constexpr const char* kOver = "The level is over.";

// False without a game as well as after its end, so it can't tell the two apart.
bool IsRunning() {
  return GamePlay::Instance() && GamePlay::Instance()->IsRunning();
}

bool InChallenge() {
  return GamePlay::Instance() && GamePlay::Instance()->CurrentGameMode() == GameMode::Challenge;
}

// Only Challenge mode is held back by the tutorial levels. In other modes, and with no game at
// all, this is true, so it doesn't show that a level is open.
bool PastTutorial() {
  return !InChallenge() || !SlabwisePlayer::Instance()->IsFTUXGameLevels();
}

// Returns nothing, which lets a void caller refuse and leave in one `return` statement.
void Refuse(std::string_view why) {
  Log::Info(why);
  DebugMessageDisplay::DisplayMessage(why, 3);
}

// The order of the checks picks the message. Without a game IsRunning is false too, so the test
// for GamePlay has to come first or the tester would read that the level is over. The panel closes
// only when the level was really failed.
void FailLevel() {
  if (!GamePlay::Instance()) return Refuse("Option works only in-game.");
  if (!PastTutorial()) return Refuse(kInTutorial);
  if (!IsRunning()) return Refuse(kOver);
  GamePlay::Instance()->HackGameOver(false);
  DebugPanel::Hide();
}

// Works through the number of failed games in a row. With a threshold of 3, switching on sets it
// to 3 and switching off to 0. The mode is then read back, and if it didn't follow, the message
// says which rule stood in the way.
void SetEasyMode(SlabwiseGameEcon& econ, bool easy) {
  SlabwisePlayer::Instance()->consecutiveGameFails = easy ? econ.failedAttemptsBeforeEasyMode : 0;
  if (econ.IsEasyMode() != easy)
    Refuse(easy ? "Easy Mode shows only in a level of Challenge Mode."
                : "The first levels are always easy.");
}

// A time left of zero or less means that no life is on its way, shown as "MAX".
std::string LifeTimer(SlabwisePlayer& player) {
  const TimeSpan left = player.NextLifeTimeLeft();
  return left > TimeSpan() ? GenericStringExtentions::ToString(left, true) : "MAX";
}

int Lives(SlabwisePlayer& player) {
  return player.livesBalance;
}

// Lives that were only overwritten would come back at once: their clock starts with a debit.
void SetLives(SlabwisePlayer& player, int lives) {
  // Books only the difference: from 5 lives to 2 debits 3, from 2 to 5 credits 3.
  if (lives < player.livesBalance)
    player.DebitLife(player.livesBalance - lives);
  else
    player.CreditLife(lives - player.livesBalance);
}

// Returns an action that marks the given lessons as not done. It keeps its own copy of the list,
// because the argument is gone by the time the button is pressed.
auto Forget(std::vector<FtuxId> lessons) {
  return [lessons](SlabwisePlayer& player) {
    for (const FtuxId lesson : lessons) player.SetFtuxStatus(lesson, false);
  };
}

class DebugOptions_Slabwise : public BrannochDebugOptionsParent<DebugOptions_Slabwise> {
  void List(DebugRows& rows) override {
    using enum FtuxId;
    ListHomeRows(rows);
    rows.AsOnMain("GameOfTheDayMenu", 4);
    rows.AsOnMain("GenericUIs", 5);
    rows.AsOnMain("DailyChallenge", 103);

    rows.In("Game");
    rows.AsOnMain("DailyBonus", 104);
    // Both conditions are needed. Outside a game PastTutorial holds, and it is IsRunning that
    // fails.
    rows.AsOnMain("CompleteLevel", 105).Needs(PastTutorial, kInTutorial).Needs(IsRunning, kOver);
    // Needs InChallenge on top of the other two, since PastTutorial lets the other modes through.
    rows.Button("CompleteChapter", "Complete Chapter", 106,
                [] { App::getBehavior()->hackBehavior->Hack_CompleteChapterBehavior(); })
        .Needs(InChallenge, "Option works only in-game for Challenge Mode.")
        .Needs(PastTutorial, kInTutorial)
        .Needs(IsRunning, kOver);
    rows.AsOnMain("RestartLevel", 107);
    // Has no condition on the row: FailLevel checks at the press and explains a refusal itself.
    rows.Button("FailLevel", "Fail Level", 108, FailLevel);
    rows.Button("GoNextLevelQuick", "Quickly Go Next Level", 108, &GamePlay::HackQuickGoNextLevel);
    rows.Edits("EasyMode", "Easy Mode", 109, &SlabwiseGameEcon::IsEasyMode, SetEasyMode);
    rows.Shows("LifeTimer", "Life Timer", 110, LifeTimer);
    // The range keeps the number handed to SetLives between 0 and 5.
    rows.Edits("Lives", "Lives", 111, Lives, SetLives).Range(0, 5);
    rows.Button("RefreshAllShapes", "Refresh All Shapes", 112,
                &BlockShapeSpawner::RegenerateNewShapes);
    rows.AsOnMain("DisplayLevelInfo", 113);

    rows.In("FTUX");
    // Each button in this group clears only the lessons it lists, so a new lesson must be added to
    // one of them to be repeatable.
    rows.Button("ResetFtuxGoals", "Reset Goals FTUX", 114,
                Forget({GOAL_COLUMNS, GOAL_ROWS, GOAL_REMOVEBLOCK}));
    rows.Button("ResetFtuxBlocks", "Reset Grid Blocks FTUX", 115,
                Forget({BLOCKS_DOT, BLOCKS_STONE, BLOCKS_STONE_CRACKED}));
    rows.Button("ResetFtuxPowerups", "Reset Powerups FTUX", 116,
                Forget({POWERUP_BOMB, POWERUP_FILL, POWERUP_TRASH}));
    rows.Button("ResetFtuxGameplay", "Reset Gameplay FTUX", 117,
                Forget({PLAY_LEVEL_1, PLAY_LEVEL_2, PLAY_LEVEL_3, HOWTOPLAY_POPUP, SHAPE_ROTATE}));

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

// Entered for a single game, because the rows rely on the block puzzle's own classes.
const DebugPage::Entry<DebugOptions_Slabwise> page(Games{GameId::Timberlyn});

}  // namespace
