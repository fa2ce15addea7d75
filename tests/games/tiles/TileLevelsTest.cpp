/*
 * Checks levels as data, without a scene. The small record kTwoWays serves the tests of reading,
 * writing, counting paths and removing tiles; the tests over the 1800 records of the game ask for
 * rules of content, such as known words, no dead ends, a rise in length and few repeats. A path is
 * a list of pointers into level.grid, so it is of use only together with the level it was found
 * in.
 */
#include "engine/data/Random.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/level/ZVTContent.h"
#include "games/tiles/level/ZVTSolver.h"
#include "games/tiles/level/ZVTWords.h"
#include "tests/support/GameTest.h"
#include "words/levels/Vocabulary.h"
#include "words/levels/WordList.h"

using namespace KVQ::Tilewhirl;

struct TileLevelsTest : GameTest {
  TileLevelsTest() : GameTest(GameId::Tilewhirl) {}
};

// T A T
// . C .
static constexpr std::string_view kTwoWays =
    R"({"c":0,"lvl":4,"width":3,"height":2,"grid":["T","A","T","_","C","_"],)"
    R"("words":{"ACT":["1,0|1,1|0,0","1,0|1,1|2,0"],"CAT":["1,1|1,0|0,0","1,1|1,0|2,0"]}})";

TEST_F(TileLevelsTest, ALevelCountsEachPathAndIsWrittenAsItWasRead) {
  ZVTLevel level(JsonOf(kTwoWays));
  EXPECT_EQ(level.Serialize().Write(), kTwoWays);
  EXPECT_EQ(level.GetUniqueId(), "[A,C,T,T][ACT,CAT]");
  // With true the grid shows how many paths use a tile: each T serves one path of ACT and one of
  // CAT, so 2, while A and C are in all four.
  EXPECT_EQ(level.GridToString(true), "|_2_|_4_|_2_|\n|___|_4_|___|\n");
  EXPECT_THAT(level.GetTile(1, 0)->words, testing::ElementsAre("ACT", "CAT"));

  level.ClearLevelGen();
  level.AddWord("AT", {level.GetTile(1, 0), level.GetTile(2, 0)});
  // AddWord has put A and T into the emptied grid; X fills the two other tiles, and the two gaps
  // stay gaps.
  level.AddLetters([] { return 'X'; });
  EXPECT_EQ(level.GridToString(false), "|_X_|_A_|_T_|\n|___|_X_|___|\n");
  EXPECT_FALSE(level.IsValidLevel());
}

TEST_F(TileLevelsTest, OfTwoTilesThatStandInForEachOtherOnlyOneLeavesEarly) {
  ZVTLevel level(JsonOf(kTwoWays));
  // Without CAT the counts are 1, 2, 1 above and 2 below. The T at 0,0 can go because the other T
  // still ends ACT; after that the T at 2,0 is the last one and has to stay.
  level.ReleaseTilesOf("CAT");
  TilePath removed;
  for (Tile* const tile : level.ValidTiles()) level.RemoveIfDispensable(*tile, removed);
  EXPECT_EQ(removed, TilePath{level.GetTile(0, 0)});
  EXPECT_EQ(WaysToSpell(level, "ACT").size(), 1u);
}

TEST_F(TileLevelsTest, TheSolverNoticesAnAnswerThatCannotBeTraced) {
  Json apart =
      JsonOf(R"({"width":3,"height":1,"grid":["C","T","A"],"words":{"CAT":["0,0|2,0|1,0"]}})");
  EXPECT_FALSE(PlaysThrough(apart, Random()));
  EXPECT_TRUE(PlaysThrough(JsonOf(kTwoWays), Random()));
}

TEST_F(TileLevelsTest, TheTreeTellsAWordFromItsBeginning) {
  ZVTWords words;
  words.AddWord("CATS");
  words.AddWord("CAT");
  EXPECT_FALSE(words.GetNode("CA")->isValidWord);
  EXPECT_EQ(words.GetNode("CAT")->ToString(), "Node: T isAWord:True Children: 1");
  EXPECT_FALSE(words.GetNode("CAR"));
}

// Follows every order of answers and every way to trace them. Sets of found answers and of tiles
// that left early are all that a state consists of.
static bool NoDeadEnd(ZVTLevel& level, const std::vector<std::string>& open,
                      std::set<std::string>& seen) {
  std::string state = Join(open, ",");
  for (const Tile& tile : level.grid) state += tile.HasLeft() ? '0' : '1';
  // A state met before needs no second look, since a failure there would already have ended the
  // whole search.
  if (!seen.insert(state).second) return true;
  const std::vector<Tile> before = level.grid;
  for (const std::string& answer : open) {
    std::vector<TilePath> ways = WaysToSpell(level, answer);
    if (ways.empty()) return false;
    // An answer found by hints has no path, so no tile is tried for removal. It is added after the
    // check for emptiness, which could otherwise never fail.
    ways.emplace_back();  // by hints
    std::vector<std::string> rest = open;
    std::erase(rest, answer);
    for (const TilePath& way : ways) {
      level.ReleaseTilesOf(answer);
      TilePath removed;
      for (Tile* const tile : way) level.RemoveIfDispensable(*tile, removed);
      if (!NoDeadEnd(level, rest, seen)) return false;
      // Written back in place, because the ways hold pointers into level.grid that the next turn
      // uses again.
      std::ranges::copy(before, level.grid.begin());
    }
  }
  return true;
}

TEST_F(TileLevelsTest, EveryLevelAsksForKnownWordsAndHasNoDeadEnd) {
  ASSERT_EQ(LevelRecords().size(), 1800u);
  const Vocabulary& english = Vocabulary::Of("en");
  std::set<std::string> identities;
  for (const Json& record : LevelRecords()) {
    ZVTLevel level(record);
    SCOPED_TRACE(Concat("level ", level.level + 1));
    EXPECT_TRUE(level.IsValidLevel());
    EXPECT_TRUE(identities.insert(level.GetUniqueId()).second);
    for (const auto& [word, paths] : level.words) {
      EXPECT_EQ(english.ClassOf(word), WordClass::AskedFor) << word;
      // The record must name every way to trace a word; one left out would be missing from the
      // counts by which tiles leave.
      EXPECT_EQ(WaysToSpell(level, word).size(), paths.size()) << word;
    }
    std::set<std::string> seen;
    // The search grows quickly with the answers: seven can be found in 5040 orders, before the
    // ways to trace them are counted.
    if (level.wordsCount() <= 7) {
      EXPECT_TRUE(NoDeadEnd(level, level.SortedWords(), seen));
    }
    for (int play = 0; play < 3; ++play) EXPECT_TRUE(PlaysThrough(record, Random()));
  }
}

TEST_F(TileLevelsTest, LevelsRiseInWaves) {
  const auto answers = [](size_t number) { return LevelRecords()[number - 1]["words"].size(); };
  EXPECT_EQ(ZVTLevel(LevelRecords()[0]).GetUniqueId(), "[B,U,Z,Z][BUZZ]");
  // Stops before 1800, as answers(1801) would read past the last record.
  for (size_t crest = 20; crest < 1800; crest += 10) {
    EXPECT_GE(answers(crest), answers(crest - 10)) << crest;
    EXPECT_LT(answers(crest + 1), answers(crest)) << crest;
  }
  EXPECT_GE(answers(300), 3 * answers(10));
  const auto tilesOfTen = [](int first) {
    int tiles = 0;
    for (int number = first; number < first + 10; ++number)
      tiles += ZVTLevel(LevelRecords()[static_cast<size_t>(number - 1)]).lettersCount;
    return tiles;
  };
  for (int first = 1; first <= 111; first += 10)
    EXPECT_GT(tilesOfTen(first + 20), tilesOfTen(first)) << first;
  for (size_t crest = 240; crest <= 1800; crest += 10)
    EXPECT_LT(2 * answers(crest - 9), answers(crest)) << "no breather before " << crest;
}

// Each found word gives the others a letter, so that of three letters one is left to find.
TEST_F(TileLevelsTest, HardlyAnAnswerIsSoShortThatFreeLettersSolveIt) {
  int answers = 0, shortest = 0;
  for (int number = 11; number <= 100; ++number) {
    for (const auto& [word, paths] : LevelRecords()[number - 1]["words"].Members()) {
      ++answers;
      shortest += word.size() == 3;
    }
  }
  EXPECT_LT(10 * shortest, answers);
}

TEST_F(TileLevelsTest, BehindTheLastLevelLargeGridsComeAgainMirrored) {
  const std::vector<Json>& levels = LevelRecords();
  std::set<std::string> grids;
  // After level 1800 the levels 231 to 1800 come again, 1570 of them, so 1870, 3440 and 5010 are
  // 300 plus one, two and three rounds. The id lists sorted letters and words, which a mirrored
  // grid does not change.
  for (const int number : {300, 1870, 3440, 5010}) {  // the same words
    const Json record = LevelFor(number, levels);
    const ZVTLevel level(record);
    EXPECT_EQ(level.level, number - 1);
    EXPECT_EQ(level.GetUniqueId(), ZVTLevel(levels[299]).GetUniqueId());
    EXPECT_TRUE(grids.insert(level.GridToString(false)).second);
    EXPECT_TRUE(PlaysThrough(record, Random()));
  }
  EXPECT_EQ(LevelFor(1800, levels), levels.back());
  EXPECT_EQ(ZVTLevel(LevelFor(1801, levels)).GetUniqueId(), ZVTLevel(levels[230]).GetUniqueId());
}

TEST_F(TileLevelsTest, HardlyAnAnswerComesAgainWithinTenLevels) {
  std::map<std::string, int> lastAsked;
  int answers = 0, repeated = 0, number = 0;
  for (const Json& record : LevelRecords()) {
    ++number;
    for (const auto& [word, paths] : record["words"].Members()) {
      const auto [last, isNew] = lastAsked.try_emplace(word, number);
      // A new word has just been entered with this very number, so its distance of 0 must not
      // count as a repeat.
      repeated += !isNew && number - last->second <= 10;
      last->second = number;
      ++answers;
    }
  }
  EXPECT_LT(100 * repeated, answers);
}
