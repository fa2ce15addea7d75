/*
 * Checks that boards can be tiled and solved, then plays the game by tracing paths over cells. The
 * level tests work on a bare manager: one forces each build directive in turn, another draws
 * levels in sequence and watches for repeats. The played tests wait with AwaitBoard before they
 * touch anything, as a new board does not take input at once. Cells are numbered row by row, and a
 * path is judged by its cells as well as by the word it spells.
 */
#include "minigames/fill/WordFillFTUXManager.h"
#include "minigames/fill/WordFillManager.h"
#include "minigames/fill/WordFillUIController.h"
#include "tests/minigames/fill/Solvable.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"
#include "tests/words/levels/UglyWords.h"

using namespace KVQ::Minigames::WordFill;

using FillLevelTest = GameTest;

TEST_F(FillLevelTest, EveryTilingAndAThousandLevelsAreSolvable) {
  WordFillManager& game = *SceneObject::Make("Fill")->Add<WordFillManager>();
  const WFCategory plenty(
      JsonOf(R"(["Plenty", "ABC-DEF", "ABCD-EFGH-IJKL", "ABCDE-FGHIJ-KLMNO-PQRST",
                                     "ABCDEF-GHIJKL", "ABCDEFG", "ABCDEFGH"])"));
  for (const auto& [cells, combinations] : game.levelConfigs)
    for (WFLComb combination : combinations)
      for (const std::string& directive : std::vector(combination.buildDirectives)) {
        combination.buildDirectives = {directive};
        const WordFillLevel level = combination.CreateLevel(plenty, game.shapeDefs).value();
        ASSERT_EQ(std::ssize(level.grid), cells);
        // Boards are no wider than they are high, except that six cells may lie three wide and two
        // high.
        ASSERT_LE(level.width, cells == 6 ? 3 : level.height);
        ASSERT_TRUE(IsSolvable(level)) << directive;
      }
  std::map<std::string, int> last;
  // The counter is a reference to the manager's level, so counting up is what moves CreateLevel
  // on.
  for (int& number = game.playerLevel; number < 1000; ++number) {
    game.CreateLevel();
    ASSERT_TRUE(IsSolvable(game.currentLevel)) << number;
    ASSERT_EQ(UglyWordIn(game.currentLevel.Rows(), game.currentLevel.answers), "") << number;
    ASSERT_TRUE(!last.contains(game.playerLevelCategory) ||
                number - last[game.playerLevelCategory] > 25);
    last[game.playerLevelCategory] = number;
  }
}

TEST_F(FillLevelTest, ACategoryThatRepeatsItselfIsPassedOver) {
  WriteResource("minigames/WordFill/word_fill_levels.json", "[30.0, 6, 40.0]");
  // Echo offers the same word twice and Bare has none, which leaves Pets for all six levels.
  WriteResource("minigames/WordFill/word_fill_categories.json",
                R"([["Echo", "CAT-CAT"], ["Bare"], ["Pets", "CAT-DOG"]])");
  WordFillManager& game = *SceneObject::Make("Fill")->Add<WordFillManager>();
  for (game.playerLevel = 2; game.playerLevel < 8; ++game.playerLevel) {
    game.CreateLevel();
    EXPECT_THAT(game.currentLevel.answers, testing::UnorderedElementsAre("CAT", "DOG"));
    EXPECT_EQ(game.playerLevelTime, 30);
  }
}

class FillTest : public MinigameTest {
 protected:
  static WordFillManager& Game() { return *WordFillManager::Instance(); }
  static WordFillUIController& Screen() { return *WordFillUIController::Instance(); }

  void AwaitBoard() {
    ASSERT_TRUE(Until([] { return Screen().IsPlaying(); }));
    Wait(0.5);
  }
  // Cells 2, 5 and 4 become "drag Cell2 Cell5 Cell4".
  void Trace(std::vector<int> cells) { Do("drag Cell" + Join(cells, " Cell")); }
  void SkipTutorial() {
    Play("WordFill");
    Session().currentPlayerLevel = 2;
    Game().ResetLevel();
  }
};

TEST_F(FillTest, TheTutorialWantsItsWordsAndLeadsToACheckpointThatOutlastsAKill) {
  Play("WordFill");
  AwaitBoard();
  EXPECT_EQ(Text("Advice"), "Find words that match the theme");
  Trace({2, 5, 4});
  EXPECT_TRUE(Screen().usedPaths.empty());
  // The clock still shows its full 30 seconds after a miss, so it does not run during this first
  // lesson.
  EXPECT_EQ(Screen().remainingTime, 30);
  Do("solve");
  AwaitBoard();
  EXPECT_EQ(Text("Advice"), "Extra words award more time!");
  Trace({1, 4, 3});
  EXPECT_TRUE(Sees("Bonus"));
  EXPECT_FALSE(WordFillFTUXManager::Instance()->ftux);
  for (int i = 0; i < 4; ++i) Do("solve");
  Wait(3);
  // Five solved boards are levels 0 to 4. The game still stands on 4 at the checkpoint, while the
  // restart goes on with 5.
  EXPECT_EQ(Game().playerLevel, 4);
  Restart();
  Play("WordFill");
  EXPECT_EQ(Game().playerLevel, 5);
}

TEST_F(FillTest, APathIsAnAnswerAnExtraWordARepeatOrAMiss) {
  SkipTutorial();
  WordFillLevel level;    // C A T
  level.grid = "CATBAT";  // B A T
  level.answers = {"CAT", "BAT"};
  level.answerPaths = {{0, 1, 2}, {3, 4, 5}};
  Screen().StartLevel(level);
  AwaitBoard();

  Do("press Cell0");
  // The path grows to C, A, A, T; moving back onto cell 4 takes the T off again and leaves CAA.
  for (const int cell : {1, 4, 5, 4}) Do(Concat("move Cell", cell));
  Wait(0.5);
  EXPECT_EQ(Text("Spelling"), "CAA");
  Do("release");

  // In turn: CB is no word, TAB is an extra word worth five seconds, TAB again earns nothing, BAT
  // is an answer and uses up its three cells, and a path over used cells changes nothing. The
  // order matters, since the repeat and the last path depend on what came before.
  const struct {
    std::vector<int> path;
    float gain;
    int used;
  } kPaths[] = {{{0, 3}, 0, 0},
                {{5, 4, 3}, 5, 0},
                {{5, 4, 3}, 0, 0},
                {{3, 4, 5}, 0, 3},
                {{2, 1, 4, 3}, 0, 3}};
  for (const auto& [path, gain, used] : kPaths) {
    Screen().remainingTime = 10;
    Trace(path);
    // The clock runs on during the trace, hence the tolerance of 1.5 seconds, still well below the
    // gain of 5.
    EXPECT_NEAR(Screen().remainingTime, 10 + gain, 1.5) << Join(path, " ");
    EXPECT_EQ(std::ranges::count_if(Screen().allLetters, &WFLetter::IsUsed), used);
  }

  // On a slow phone the finger is through within a frame.
  Screen().StartLevel(level);
  AwaitBoard();
  const auto feed = [](RawInput::Kind kind, int cell) {
    const Vec2 at = Screen().allLetters[cell]->object()->worldPosition();
    Input::Feed({.kind = kind, .finger = 1, .at = Input::ToWindow(at)});
  };
  // The whole gesture is queued before a single frame runs, so the path must be built from each
  // queued event and not from the finger's last position.
  feed(RawInput::kDown, 0);
  for (const int cell : {0, 1, 2}) feed(RawInput::kMove, cell);
  feed(RawInput::kUp, 2);
  Frame();
  EXPECT_EQ(std::ranges::count_if(Screen().allLetters, &WFLetter::IsUsed), 3);

  level.grid = "CATSTY";  // CAT can also end on the T of STY
  level.answers = {"CAT", "STY"};
  Screen().StartLevel(level);
  AwaitBoard();
  // The letters spell CAT, but the T is the one that STY needs. The path counts as an extra word,
  // so the cells stay free and the board can still be solved.
  Trace({0, 1, 4});
  EXPECT_TRUE(Sees("Bonus"));
  // A bonus must not lift the clock above the time the level started with.
  EXPECT_LE(Screen().remainingTime, Game().playerLevelTime);
  EXPECT_TRUE(Screen().allLetters[0]->IsAvailable);
}

TEST_F(FillTest, TimeCostsLivesButNotUnderAPause) {
  SkipTutorial();
  App::Player()->SetCredits(25);
  AwaitBoard();
  Tap("TopBar/Pause");
  // Almost no time is left, so a clock that ran on under the pause would cost a life within the
  // second.
  Screen().remainingTime = 0.1f;
  Wait(1);
  EXPECT_EQ(Game().playerLives, 3);
  Tap("Resume");
  for (const int lives : {2, 1, 0}) {
    Screen().remainingTime = 0;
    Wait(2);
    EXPECT_EQ(Game().playerLives, lives);
  }
  Tap("UseCoins");
  AwaitBoard();
  // The continue restores all three lives and repeats the level that was lost.
  EXPECT_EQ(Game().playerLives, 3);
  EXPECT_EQ(Game().playerLevel, 2);
  Tap("TopBar/Pause");
  Tap("Quit");
  // Quitting is complete only when the manager is gone and Instance() gives null.
  EXPECT_TRUE(Until([] { return !WordFillManager::Instance(); }));
}

TEST(FillPlayed, ToACheckpointThroughAKillAndHome) {
  PlayToACheckpoint("WordFill", "Cell0", {"Pause", "Resume", "Pause", "Quit"});
}
