/*
 * Plays whole moves and checks what follows from them: which cells clear and count towards the
 * goals, how a level is won or lost, and what a saved game brings back. Each test draws a board
 * that is one move away from the event it is about. The tests on saving then go through a pause, a
 * second loading of the scene or a kill, since each of these can save, load or judge the game
 * again.
 */
#include "engine/scene/World.h"
#include "games/blocks/goals/GoalDisplayUI.h"
#include "tests/games/blocks/board/BoardTest.h"

namespace Tessarock {

using BlockRulesTest = BoardTest;

TEST_F(BlockRulesTest, RowsClearBeforeColumnsAndEachCellCountsOnce) {
  Play(LevelOf({"Db*_gSs..", "g........", "g........", "g........", "g........", "g........",
                "g........", "b........", ".bbbbbbbb"},
               {kRow2, kSingle, kSquare},
               {{ClearRows, 9},
                {ClearColumns, 9},
                {RemoveBlocks, 99, Color1},
                {RemoveBlocks, 99, Color2},
                {ClearStones, 9},
                {ClearJellies, 9}}));
  // In the order of the goals: rows, columns, Color1, Color2, stones, dots.
  const auto progress = [] {
    return std::vector{Progress(0), Progress(1), Progress(2),
                       Progress(3), Progress(4), Progress(5)};
  };
  Lay(0, 0, 7);
  EXPECT_EQ(Row(0), "s.._.s...") << "whole stones crack, and the dot goes all the same";
  // The rainbow block counts for both colours. Color1 gets 4 from the one there, the two just laid
  // and the rainbow, and Color2 gets 2. The stone is the cracked one at column 6, and the dot lay
  // below the first.
  EXPECT_EQ(progress(), (std::vector{1, 0, 4, 2, 1, 1}));

  // The corner completes the last row and the first column together.
  Lay(1, 8, 0);
  EXPECT_EQ(Row(0), "..._.s...");
  // Color1 rises by 10: nine in the row, with the shared corner counted once, and the one above it
  // in the column. Color2 rises by the six in the column, and the stone at the top, cracked
  // before, is now destroyed.
  EXPECT_EQ(progress(), (std::vector{2, 1, 14, 8, 2, 1}));
  Wait(1.2);
  EXPECT_EQ(Scenes::FindAll<Block>().size(), 1u) << "also the block at the crossing has gone";
  // The panel shows what is left, for example 99 - 14 = 85 for Color1.
  EXPECT_EQ(Text("Goals"), "7 8 85 91 7 8");
}

TEST_F(BlockRulesTest, AWholeStoneAtACrossingIsDestroyed) {
  Rows rows(9, "g........");
  rows[0] = "Sggggggg.";
  Play(LevelOf(rows, {kSingle, kSingle, kNone}, {{ClearStones, 2}}));
  // Completes the first row while the first column is full as well. The stone needs two breaks and
  // gets one from each line, so it goes in a single move.
  Lay(0, 0, 8);
  EXPECT_EQ(Row(0), ".........");
  EXPECT_EQ(Progress(0), 1);
}

TEST_F(BlockRulesTest, ALevelIsWonOnceAlsoAfterTheSceneWasLoadedAgain) {
  Play(LevelOf({"bbbbbb..."}, {kRow3, kNone, kNone}, {{ClearRows, 1}}));
  // Loads the scene a second time, so that anything left over from the first would win the level
  // twice.
  Resume();
  Me().consecutiveGameFails = 2;
  Lay(0, 0, 6);
  // The row has already won the level. This and the pause are further chances to win it, and the
  // level may still rise by just one.
  Game().HackGameOver(true);
  World::Pause(true);
  World::Pause(false);
  EXPECT_EQ(Me().level(), 2);
  EXPECT_EQ(Me().consecutiveGameFails, 0);
  EXPECT_FALSE(Piece(0)) << "nothing more is dealt";
  EXPECT_FALSE(GameProgressManager::HasSavedGame(GameMode::Challenge));
}

TEST_F(BlockRulesTest, ALossKeepsTheBoardAndTheWinAfterItIsTrackedWithWhatItTook) {
  StartServer();
  Play(LevelOf({"bbbbbb..."}, {kRow3, kSquare, kNone}, {{ClearRows, 1}}));
  // Ends the game directly as lost, though there is still room on the board.
  Game().GameOver(false);
  EXPECT_EQ(Me().consecutiveGameFails, 1);
  EXPECT_TRUE(GameProgressManager::HasSavedGame(GameMode::Challenge));
  Tap("KeepPlaying");
  Wait(1);
  // Turns the piece once, which is the one rotation expected in the tracked facts. The free trash
  // follows, and then the row that wins.
  Tap("Piece2");
  Drag(PlaceOf("Piece2"), PlaceOf("Trash"));
  Lay(0, 0, 6);
  const std::vector<Json> tracked = Lines("tracked Level Complete");
  ASSERT_FALSE(tracked.empty());
  const std::string facts = tracked[0].Write();
  for (const char* const fact : {R"("Current Lvl":"1-1")", R"("Free Powerup Used":"True")",
                                 R"("Powerup Trash Used":1)", R"("Rotations Used":1)"})
    EXPECT_TRUE(Contains(facts, fact)) << facts;
  EXPECT_TRUE(Me().IsFreePowerupAvailable(PowerUpType::Trash)) << "again, for the next level";
}

TEST_F(BlockRulesTest, AKilledGameComesBackAsItWas) {
  Play(LevelOf({"Sbbbbb...", "o...s...."}, {kRow3, kSquare, -100}));
  Lay(0, 0, 6);
  // A copy, since the level itself goes away with the process.
  const Level before = *Game().currentLevel;
  Kill();
  Resume();
  EXPECT_EQ(*Game().currentLevel, before);
  EXPECT_EQ(Row(0), "s........");
  EXPECT_FALSE(Piece(0));
  EXPECT_EQ(Piece(1)->shapeId, kSquare);
  EXPECT_EQ(Piece(2)->shapeId, -100);
}

TEST_F(BlockRulesTest, ADamagedSaveCostsOnlyItself) {
  // 77 is no known shape. The board is kept, and all three slots are filled, also the one that was
  // to stay empty.
  Play(LevelOf({"b........"}, {kRow2, 77, kNone}));
  EXPECT_EQ(Row(0), "b........");
  EXPECT_TRUE(Piece(0) && Piece(1) && Piece(2)) << "an unknown shape: the tray is dealt anew";

  // A grid without columns cannot be read, so this time the whole save is dropped and the first
  // level starts.
  Prefs::SetString("tkq_savedlevel", R"({"levelId": 1, "gridLayout": {"columnCount": 0}})");
  Resume();
  EXPECT_TRUE(Logged("Error parsing level: "));
  EXPECT_EQ(Piece(2)->shapeId, kLyingL) << "the first level's own pieces";
}

TEST_F(BlockRulesTest, ADeadZenBoardIsNeverResumed) {
  Rows rows(10, std::string(10, 'b'));
  // Two gaps in each row and each column, and no two side by side. Laying a single block at (0, 0)
  // completes no line and leaves no room for the square, so the board is dead.
  for (size_t i = 0; i < 10; ++i) rows[i][i] = rows[i][(i + 5) % 10] = '.';
  Level zen = LevelOf(rows, {kSingle, kSquare, kNone}, {}, 10);
  zen.gameMode = GameMode::Zen;
  Play(zen);
  // Lay would wait too long: the checks below are about the moment before the game says that it is
  // over.
  Swipe(Piece(0)->object()->worldPosition(), FingerFor(Piece(0), 0, 0));
  EXPECT_TRUE(Game().IsRunning());
  EXPECT_FALSE(GameProgressManager::HasSavedGame(GameMode::Zen)) << "not even before it says so";
  Wait(0.5);
  EXPECT_FALSE(Game().IsRunning());
  // A pause is an occasion to save, and it must not bring the dead board back.
  World::Pause(true);
  World::Pause(false);
  EXPECT_FALSE(GameProgressManager::HasSavedGame(GameMode::Zen));
}

TEST_F(BlockRulesTest, ThePlayablePartStandsInTheMiddle) {
  Play(LevelOf(Rows(9, "...______"), {kSingle}));
  // Columns 0 to 2 are playable, so column 1 has to stand in the middle of the board.
  EXPECT_NEAR(Game().CellAt(4, 1)->object()->worldPosition().x, PlaceOf("Board").x, 0.1);
  Lay(0, 4, 3);
  EXPECT_TRUE(Piece(0)) << "a hole takes nothing";
}

}  // namespace Tessarock
