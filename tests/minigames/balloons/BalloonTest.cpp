/*
 * Tests the balloon word game in two layers. BalloonLevelTest asks the data manager for words, has
 * the generator build blocks from them and checks that these can be solved and are decent.
 * BalloonTest plays on a real board, often one laid by the test, where balloons keep their ids
 * while the block closes up around the gaps.
 */
#include "app/player/KeystashX.h"
#include "engine/play/Driver.h"
#include "minigames/balloons/FairBlock.h"
#include "minigames/balloons/WordBalloonDataManager.h"
#include "minigames/balloons/WordBalloonGrid.h"
#include "minigames/balloons/WordBalloonGridGenerator.h"
#include "minigames/balloons/WordBalloonManager.h"
#include "tests/minigames/balloons/Solvable.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"
#include "tests/words/levels/UglyWords.h"

#include <set>

using namespace KVQ::Minigames::WordBalloon;
using testing::ElementsAre;
using testing::UnorderedElementsAre;
using Data = WordBalloonDataManager;

static WordBalloonGridGenerator& Generator() {
  return WordBalloonGridGenerator::Instance();
}

using BalloonLevelTest = GameTest;

TEST_F(BalloonLevelTest, AThousandLevelsAreSolvableAndNoWordOrCategoryComesSoonAgain) {
  std::set<std::string> seen;
  std::map<std::string, int> last;
  for (int number = 1; number <= 1000; ++number) {
    const int amount = WordBalloonEcon::GetAmountOfWords(number);
    const WordBalloonWordData words = Data::GetWords(amount, number <= 60);
    ASSERT_EQ(std::ssize(words.requiredWords), amount);
    const WordBalloonLevelData level = Generator().Generate(words.requiredWords);
    const auto isDecent = [&](const std::vector<std::string>& rows) {
      EXPECT_EQ(UglyWordIn(rows, level.requiredWords), "") << Join(rows, "/");
    };
    ASSERT_TRUE(IsSolvable(level, isDecent)) << Join(level.gridSolutionData, " ");
    // The generator may leave out one word that finds no place.
    ASSERT_GE(std::ssize(level.requiredWords), amount - 1);
    // Words and categories are held to not repeating during the first hundred levels; the later
    // ones need only be solvable.
    if (number > 100) continue;
    for (const std::string& word : words.requiredWords) ASSERT_TRUE(seen.insert(word).second);
    // More than 50 levels must lie between two uses: a category of level 1 may return at level 52.
    ASSERT_TRUE(!last.contains(words.category) || number - last[words.category] > 50);
    last[words.category] = number;
    if (number != 61) continue;
    const auto stored = KeystashX::GetStringArray(Data::PREFKEY_USED_CATEGORY);
    ASSERT_EQ(stored.size(), 50u);
    // The list keeps 50 categories with the newest last. That is the one of level 60, so level 61
    // has not been added to it.
    EXPECT_EQ(last[stored.back()], 60);
  }
  for (const auto& [level, words] :
       {std::pair{5, 3}, {6, 4}, {10, 4}, {11, 5}, {425, 11}, {426, 12}})
    EXPECT_EQ(WordBalloonEcon::GetAmountOfWords(level), words) << level;
}

TEST_F(BalloonLevelTest, APoorFileAndUnfitWordsStillMakeALevel) {
  WriteResource("minigames/WordBalloons/word_categories.json",
                R"({"Pets": [["CAT", "DOG"], ["CAT"], []], "None": []})");
  // Three words are asked for and the file has two. Its one category with words has to serve again
  // each time, though it was just used.
  for (int i = 0; i < 3; ++i)
    EXPECT_THAT(Data::GetWords(3, false).requiredWords, UnorderedElementsAre("CAT", "DOG"));
  const WordBalloonLevelData level =
      Generator().Generate({"CAT", "HIPPOPOTAMUS", "CAT", "GRASSHOPPER"});
  // A word given twice is laid once. The 12 letters of HIPPOPOTAMUS do not fit, the 11 of
  // GRASSHOPPER do.
  EXPECT_THAT(level.requiredWords, UnorderedElementsAre("CAT", "GRASSHOPPER"));
  EXPECT_TRUE(IsSolvable(level));
}

TEST_F(BalloonLevelTest, ABlockIsFairInWhateverOrderItsWordsPop) {
  // Makes BAD the one word to avoid, so that the verdicts below do not depend on the real lists.
  WriteResource("words/lists/en/slurs.txt", "BAD\n");
  WriteResource("words/lists/en/crude.txt", "");
  WriteResource("words/lists/en/delicate.txt", "");
  // Blocks of a single row, their slots counted from the left. When CAT goes from BCATADO, the
  // rest closes up to BADO. The BAD in it is allowed, being part of a word of the level.
  const struct {
    std::string grid;
    std::vector<WordSolutionData> words;
    bool fair;
  } kBlocks[] = {{"CATDOG", {{"CAT", {0, 1, 2}}, {"DOG", {3, 4, 5}}}, true},
                 {"BCATADO", {{"CAT", {1, 2, 3}}, {"BADO", {0, 4, 5, 6}}}, true},
                 {"BCATODA", {{"CAT", {1, 2, 3}}, {"BODA", {0, 4, 5, 6}}}, true},
                 {"BCATADX", {{"CAT", {1, 2, 3}}, {"X", {6}}}, false},  // B A D, once CAT has gone
                 {"CATCAT", {{"CAT", {0, 1, 2}}}, false}};  // the second would leave the first
  for (const auto& [grid, words, fair] : kBlocks) {
    WordBalloonLevelData level{Letters(grid), int(grid.size()), "", {}, words};
    for (const WordSolutionData& word : words) level.requiredWords.push_back(word.word);
    EXPECT_EQ(IsFair(level), fair) << grid;
  }
}

TEST_F(BalloonLevelTest, TheTopAndTheMiddleAreLikeliest) {
  WordBalloonGridSurface row{0, OrientationType::HORIZONTAL, {0, 1, 2, 3, 4, 5, 6, 7, 8}, 11};
  for (const auto& [index, weight] :
       {std::pair{0, 60}, {1, 34}, {2, 24}, {4, 12}, {7, 3}, {9, 0}}) {
    // The weight falls with the row's index, from 60 in row 0 to nothing in row 9.
    row.rowIndex = index;
    EXPECT_EQ(Generator().WeightOf(row), weight) << index;
  }
  for (int i = 0; i < 50; ++i) EXPECT_EQ(Generator().GetRandomSurfaceIndexForWord(row, 8), 0);
}

class BalloonTest : public MinigameTest {
 protected:
  static WordBalloonManager& Game() { return *WordBalloonManager::Instance(); }
  static WordBalloonGrid& Grid() { return *WordBalloonGrid::Instance(); }
  static std::string Balloon(int id) { return Grid().GetSlotFromUid(id)->letterTile->name(); }

  // The board may take input while balloons are still settling, hence the further wait.
  void AwaitBoard() {
    ASSERT_TRUE(Until([] { return Game().TakesInput(); }));
    Wait(0.7);
  }
  void Across(int from, int to) {
    Do(Concat("drag ", Balloon(from), " ", Balloon(to)));
    Wait(0.7);
  }
  // Lays a block from rows of text. A space becomes an empty slot, and the first row gives the
  // width, so the rows must be equally long. Ids follow the text: with four columns, the second
  // row starts at 4. Level 1 keeps the tutorial away.
  void Lay(const std::vector<std::string>& rows, std::vector<std::string> words) {
    WordBalloonLevelData level{{}, int(rows[0].size()), "Test", std::move(words), {}};
    for (const std::string& letter : Letters(Join(rows, "")))
      level.gridData.push_back(Trim(letter));
    Session().currentPlayerLevel = 1;
    Game().InitializeGame(&level);
    Game().BeginGame();
    AwaitBoard();
  }
};

TEST_F(BalloonTest, TheTutorialLeadsToACheckpointThatOutlastsAKill) {
  Play("WordBalloons");
  AwaitBoard();
  EXPECT_EQ(Text("Blurb"), "Find words to pop Balloons");
  EXPECT_FALSE(Sees("Hint"));
  Across(3, 5);
  // In the tutorial a wrong swipe passes without a message.
  EXPECT_FALSE(Sees("Flyout"));
  Across(30, 2);
  EXPECT_EQ(Text("Blurb"), "Pop every Balloon to complete the level");
  Across(4, 1);
  EXPECT_THAT(Game().RemainingWords, ElementsAre("ORANGE"));
  EXPECT_FALSE(Sees("Hand"));
  // The hand went with the last swipe and returns once the player has been idle.
  Wait(3);
  EXPECT_TRUE(Sees("Hand"));
  for (int i = 0; i < 5; ++i) Do("solve");
  EXPECT_EQ(Session().currentPlayerLevel, 5);
  Restart();
  Play("WordBalloons");
  AwaitBoard();
  // The display counts from 1: five levels are done, and the sixth is on.
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_EQ(Data::previouslyUsedCategories.size(), 5u);
}

TEST_F(BalloonTest, ASwipeIsAStraightRunAndAHintStays) {
  Play("WordBalloons");
  Lay({"DCOG", " A  ", " T  "}, {"DOG", "CAT"});
  Tap("Hint");
  Do("press " + Balloon(1));
  // The swipe starts at slot 1, and the queue is laid anew to whichever slot comes next. Slot 3
  // gives C, O, G; going back to 2 shortens it; 9 turns it down the column to C, A, T.
  for (const auto& [id, length] : {std::pair{3, 3u}, {2, 2u}, {9, 3u}, {0, 2u}}) {
    Grid().RegisterSlotForInput(Grid().GetSlotFromUid(id));
    EXPECT_EQ(Grid().currentInputQueue.size(), length) << id;
  }
  Do("release");
  Wait(0.2);
  EXPECT_EQ(Text("Flyout"), "DC is not used in this level");
  // Slot 1 was lit by the hint and stays lit after the release, while slot 0 was lit by the swipe
  // alone.
  EXPECT_TRUE(Grid().GetSlotFromUid(1)->letterTile->isHighlighted);
  EXPECT_FALSE(Grid().GetSlotFromUid(0)->letterTile->isHighlighted);

  // The old block takes no swipe while the new one is on its way.
  Tap("ResetBoard");
  // Calls the balloon directly, since a driven tap could come too late to meet the old block.
  Grid().GetSlotFromUid(1)->letterTile->OnPointerDown({});
  EXPECT_TRUE(Grid().currentInputQueue.empty());
  AwaitBoard();
  Across(1, 9);
  // With CAT gone, D, O and G stand side by side but keep their old ids, hence the gap after 0.
  EXPECT_THAT(Grid().GetSolvableSlotSequence(), ElementsAre(0, 2, 3));
  Tap("NewBoard");
  AwaitBoard();
  EXPECT_EQ(Game().RemainingWords.size(), 3u);
}

TEST_F(BalloonTest, ADeadEndIsLostAndAContinueBringsTheBlockBack) {
  Play("WordBalloons");
  Lay({"ANTS", "P  T", "E   "}, {"ANTS", "APE"});
  App::Player()->SetCredits(25);
  // Popping ANTS takes the A that APE would have needed, so no word is left to find.
  Across(0, 3);
  EXPECT_THAT(Text("Flyout"), testing::HasSubstr("No Moves Left"));
  Tap("ResetBoard");
  Tap("UseCoins");
  AwaitBoard();
  // The whole block is back, all seven letters, and not just those that remained.
  EXPECT_EQ(Grid().LetterSlots().size(), 7u);
  EXPECT_EQ(Session().currentPlayerLevel, 1);
  Tap("TopBar/Pause");
  Tap("Quit");
  EXPECT_TRUE(Until([] { return Sees("MinigamesGameOver_Window"); }));
}

TEST(BalloonPlayed, ToACheckpointThroughAKillAndHome) {
  PlayToACheckpoint("WordBalloons", "Balloons");
}

TEST_F(BalloonTest, NothingIsSolvedOnTheWayHome) {
  Play("WordBalloons");
  // The way home has begun but the board is still there, so the solver must refuse and not win a
  // level that is being left.
  Session().HandleHomeClicked(false);
  Wait(0.1);
  EXPECT_THAT(Driver().Run("solve").text, testing::HasSubstr("being left"));
}
