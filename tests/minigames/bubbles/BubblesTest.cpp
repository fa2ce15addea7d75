/*
 * Checks drawn levels in bulk and then plays the bubble game by tapping. The level tests load the
 * data into a bare controller and draw from it without a screen. The played tests choose bubbles
 * by their text, read the row of chosen pieces back, and set the level or the timer directly to
 * reach a situation quickly. IsSolvable ties the two halves of a level together: each word has a
 * single spelling, and the spellings use up the bubbles.
 */
#include "minigames/bubbles/WordBubblesController.h"
#include "minigames/bubbles/WordBubblesUIController.h"
#include "tests/minigames/bubbles/Solvable.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"
#include "tests/words/levels/UglyWords.h"

using namespace KVQ::Minigames::Bubbles;

class BubblesLevelTest : public GameTest {
 protected:
  static WordBubblesController& Loaded() {
    WordBubblesController& game = *SceneObject::Make("Bubbles")->Add<WordBubblesController>();
    game.LoadCategoryData();
    game.LoadLevelData();
    return game;
  }
};

TEST_F(BubblesLevelTest, AThousandLevelsAreFullAndCannotBeSpoiled) {
  // PE+AR and PEA+R are the two ways; the second PE makes no third.
  EXPECT_EQ(Spellings("PEAR", {"PE", "AR", "PEA", "R", "PE"}).size(), 2u);
  WordBubblesController& game = Loaded();
  std::map<std::string, int> last;
  for (int number = 1; number <= 1000; ++number) {
    const WordBubblesLevel level = game.DrawLevel(number, 20);
    ASSERT_TRUE(IsSolvable(level)) << Join(level.Elements, " ");
    for (const std::string& piece : level.Elements) ASSERT_EQ(UglyWordIn({piece}), "");
    ASSERT_THAT(std::ssize(level.Elements) - level.LevelData.FragmentsCount, testing::AnyOf(0, 1));
    // A category may return only after more than 50 levels: one used at level 10 is free again at
    // 61.
    ASSERT_TRUE(!last.contains(level.Category) || number - last[level.Category] > 50);
    last[level.Category] = number;
  }
}

TEST_F(BubblesLevelTest, FewWordsOrFewBubblesMakeASmallerLevel) {
  WriteResource("minigames/WordBubbles/WordGameCategoriesCategories.csv", "-\nPets,cat-dog\r\n");
  WriteResource("minigames/WordBubbles/WordBubblesLevelData.csv", "-\n0,&,12\n");
  WordBubblesController& game = Loaded();
  // With a single category the second draw has to repeat it, although it has just been used. The
  // limit of two bubbles must shrink the level, not make it unsolvable.
  for (const int bubbles : {20, 20, 2}) {
    const WordBubblesLevel level = game.DrawLevel(7, bubbles);
    EXPECT_TRUE(IsSolvable(level));
    EXPECT_EQ(level.Category, "PETS");
    EXPECT_LE(std::ssize(level.Elements), bubbles);
    EXPECT_EQ(level.LevelData.TimeLength, WordBubblesLevelData::kNoLimit);
  }
}

class BubblesTest : public MinigameTest {
 protected:
  static WordBubblesController& Game() { return *WordBubblesController::Instance(); }
  static WordBubblesUIController& Screen() { return *WordBubblesUIController::Instance(); }

  // Goes by text, not by position, and passes over bubbles that are inactive. Two active bubbles
  // with the same text would both be tapped.
  void Choose(const std::string& fragments) {
    for (const std::string& text : Split(fragments, " "))
      for (const WordBubblesBubble* const bubble : Screen().BubbleElements)
        if (bubble->object()->active() && bubble->Text == text) Tap(bubble->name());
  }
  static std::string Row() {
    std::string row;
    for (const WordBubblesBubble* const bubble : Screen().chosenBubbleQueue) row += bubble->Text;
    return row;
  }
  void SkipTutorial() {
    // The game has to be open before the level is set, and StartLevel must follow for the new
    // number to take effect.
    Play("WordBubbles");
    Session().currentPlayerLevel = 2;
    Game().StartLevel();
  }
};

TEST_F(BubblesTest, TheHandLeadsToACheckpointThatOutlastsAKill) {
  Play("WordBubbles");
  Choose("GR BL");
  Tap("Chosen0");
  EXPECT_EQ(Row(), "GR");
  for (int i = 0; i < 5; ++i) Do("solve");
  Restart();
  Play("WordBubbles");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_FALSE(Sees("Hand"));
}

TEST_F(BubblesTest, AFullRowStartsOverAndTakingBackMayCompleteAWord) {
  SkipTutorial();
  WordBubblesLevel& level = Game().CurrentLevel;
  level.RequiredWords = {"TIGER", "MONKEY", "LION"};
  level.Elements = {"TI", "GER", "MO", "NK", "EY", "LI", "ON"};
  Screen().StartLevel(level);
  // Five pieces without a word fill the row, so the next one, TI, starts a new row instead of
  // being added.
  Choose("GER MO LI NK EY");
  EXPECT_EQ(Row(), "GERMOLINKEY");
  Choose("TI ON GER");
  EXPECT_EQ(Row(), "TIONGER");
  // Taking ON out of TI, ON, GER leaves TIGER, which is judged at once and clears the row.
  Tap("Chosen1");
  EXPECT_EQ(Row(), "");
  EXPECT_FALSE(level.RequiredWords.contains("TIGER"));
  Do("solve");
  EXPECT_EQ(Session().currentPlayerLevel, 3);
}

TEST_F(BubblesTest, TimeCostsTheSpareLivesButNotUnderAPause) {
  SkipTutorial();
  App::Player()->SetCredits(25);
  // Leaves a tenth of a second on the clock and waits well beyond it, so one call costs one life
  // at most while the game runs.
  const auto runOut = [] {
    Game().timer = 0.1f;
    Wait(2);
  };
  Tap("TopBar/Pause");
  runOut();
  EXPECT_EQ(Game().remainLives, 2);
  Tap("Resume");
  // The two spare lives go first and play carries on after each; only the third time does the
  // offer to continue appear.
  for (const int lives : {1, 0}) {
    runOut();
    EXPECT_EQ(Game().remainLives, lives);
    EXPECT_TRUE(Game().IsPlaying());
  }
  runOut();
  ASSERT_TRUE(Until([] { return Sees("UseCoins"); }));
  EXPECT_FALSE(Sees("Hub/Heart")) << "none comes back";
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return Game().IsPlaying(); }));
  EXPECT_EQ(Game().CurrentLevel.LevelData.LevelIndex, 2);
  // A single loss brings the offer back, since the continue restored the level but no spare lives.
  runOut();
  EXPECT_TRUE(Until([] { return Sees("UseCoins"); }));
}

TEST(BubblesPlayed, ToACheckpointThroughAKillAndHome) {
  PlayToACheckpoint("WordBubbles", "Field");
}
