// Pet-rescue words, letters and levels: read, drawn, generated, shipped and edited.

#include "app/support/CompanyDevices.h"
#include "engine/data/Files.h"
#include "engine/data/Random.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelSolver.h"
#include "games/rescue/levels/PWQDataParser.h"
#include "games/rescue/levels/SideBySide.h"
#include "tests/games/rescue/board/BoardTest.h"
#include "tests/words/levels/UglyWords.h"

#include <numeric>
#include <set>

namespace Pawlexa {
namespace {

using Outcome = LevelSolver::Outcome;

struct RescueLevelsTest : BoardTest {
  static PWQDataParser& Parser() { return *PWQDataParser::Instance(); }
  // Clearing the letters leaves the layout, so that two readings of a level can be compared as
  // text whatever letters they were dealt.
  static std::string Design(int level) {
    const auto data = Parser().GetLevelData(level);
    for (const auto& column : data->colData) column->letterData.clear();
    return data->ToJSON();
  }
};

TEST_F(RescueLevelsTest, AllTiersAreWordsButOnlyCommonOnesAreHints) {
  WordBook book;
  // The entry with a hyphen is there to be refused: A-B must not count as a word below.
  book.Append(WordBook::kCommon, JsonOf(R"(["tar", "cat", "zoo", "a-b"])"));
  book.Append(WordBook::kCommon, JsonOf(R"(["cart", "scar"])"));
  book.Append(WordBook::kRare, JsonOf(R"(["qat"])"));
  EXPECT_TRUE(book.IsWord("QAT") && book.IsWord("SCAR"));
  EXPECT_FALSE(book.IsWord("TAC") || book.IsWord("A-B") || book.IsWord("CARTS"));
  // These letters do spell QAT, but that is in the rare tier, and ZOO would need a second O. So no
  // word is formed.
  EXPECT_FALSE(book.TryFormWord(CountLetters("qatzo")));
  const LetterCounts z = CountLetters("z"), pool = CountLetters("cartszooq");
  EXPECT_EQ(book.TryFormWord(pool, &z), "ZOO");
  // The hint keeps as many of the selected letters as a common word can hold, and the earlier word
  // wins a tie. "cr" gives CART although SCAR has both letters too; "scq" gives SCAR, which drops
  // the Q; "q" fits no common word and gives TAR, as an empty selection does.
  const std::pair<const char*, const char*> hints[] = {
      {"", "TAR"}, {"ca", "CAT"}, {"cr", "CART"}, {"scq", "SCAR"}, {"cq", "CAT"}, {"q", "TAR"}};
  for (const auto& [selected, hint] : hints)
    EXPECT_EQ(book.TryWordHint(CountLetters(selected), pool), hint) << selected;
  for (const char* word : {"CAT", "DOG", "PAWS", "HEDGEHOGS"})
    EXPECT_TRUE(ShippedWords().IsWord(word)) << word;
}

TEST_F(RescueLevelsTest, ALevelIsReadLenientlyAndWrittenInFull) {
  // The level number and a height come as strings and are read as numbers, while "?" falls back to
  // 15. "True" makes a pet but "true" does not, and the column without a pet is written with cpid
  // -1 instead of its 4. Missing flag rows are filled with dashes up to the height, but the short
  // "-x" stays as it is.
  const PWQLevelData level(JsonOf(R"({"lvl": "3", "spr": 1, "blonc": "?", "c": [
      {"ip": "true", "cpid": 4, "mch": 2}, {"ip": "True", "mch": "3", "il": "ab", "tlcr": "-x"}]})"));
  EXPECT_EQ(level.ToJSON(),
            R"({"lvl":3,"spr":1,"tip":1,"c":[{"ip":false,"cpid":-1,"cptm":0,"mch":2,"il":null,)"
            R"("ldt":null,"tlcr":"--","tlsw":"--","tlbl":"--","tlbf":"--"},{"ip":true,"cpid":-1,)"
            R"("cptm":0,"mch":3,"il":"ab","ldt":null,"tlcr":"-x","tlsw":"---","tlbl":"---",)"
            R"("tlbf":"---"}],"cratc":15,"spdrc":8,"blonc":15,"bfamt":0})");
  // The crate is on row 1. Removing row 2 takes the c, which lies beyond the two flags, and
  // removing row 0 takes the a with its dash. The b ends up on row 0 with its crate.
  ColData column(0, JsonOf(R"({"ldt": "abc", "tlcr": "-x"})"));
  column.RemoveTile(2);
  column.RemoveTile(0);
  EXPECT_EQ(Drawing(column), "b#") << "flags move with their row, also when they are short";
}

TEST_F(RescueLevelsTest, LettersAreSpreadAndABoardTooLargeForThatIsFilledAllTheSame) {
  EXPECT_TRUE(LetterGetter::IsVowel(LetterGetter::getRandomLetter({})));
  for (int i = 0; i < 5000; ++i) ASSERT_NE(LetterGetter::getRandomLetter({}), 'q');

  Json columns;
  // Seven columns of 11 make 77 letters. The pattern below admits 18 different ones, so at least
  // one has to come five times or more: a limit on repeats has to give way before a tile stays
  // empty.
  for (int i = 0; i < 7; ++i) columns.Add(Json().Set("mch", 11));
  PWQLevelData large(Json().Set("c", columns));
  large.InitializeLetterData(true);
  for (const auto& column : large.colData)
    EXPECT_THAT(column->letterData, testing::MatchesRegex("[a-il-pr-tw]{11}"));

  // The letters in "il" are fixed and a dash is a place to be dealt, so the second column keeps
  // its b and gets any letter above it.
  PWQLevelData fixed(JsonOf(R"({"c": [{"il": "ttt"}, {"il": "b-"}]})"));
  fixed.InitializeLetterData(false);
  EXPECT_THAT(fixed.colData[1]->letterData, testing::MatchesRegex("b[a-z]"));
  // The board now holds three Ts, a B and no vowel. Each refill of three has to bring a vowel and
  // must not add a fourth T.
  fixed.colData[1]->letterData = "b";
  for (int i = 0; i < 100; ++i) {
    std::string refill;
    fixed.AddExtraLetters(refill, 3, {}, 0, false);
    ASSERT_EQ(refill.find('t'), refill.npos);
    ASSERT_NE(refill.find_first_of("aeiou"), refill.npos);
  }
}

// Also after some have gone and the others have fallen.
TEST_F(RescueLevelsTest, NoRowOrColumnReadsAsSomethingUglyAndAllLettersStay) {
  int changed = 0;
  for (int board = 0; board < 3000; ++board) {
    PWQLevelData level = PWQLevelData::CreateRandom(301);
    level.InitializeLetterData(false);
    for (int turn = 0; turn < 3; ++turn) {
      // Both counts are compared after the change: letters may swap places, but none may be lost
      // or move between the usable tiles and the others.
      const LetterCounts usable = level.CharCount(false), all = level.CharCount(true);
      const std::string before = level.ToJSON();
      MakeDecent(level);
      ASSERT_TRUE(usable == level.CharCount(false) && all == level.CharCount(true));
      changed += before != level.ToJSON();
      // The grid has the top row first, so with four rows the ground goes to rows[3]. Crates and
      // the air above short columns stay blanks, which keeps a word from being read across them.
      std::vector<std::string> rows(level.TallestColumn(), std::string(level.colData.size(), ' '));
      for (const auto& column : level.colData)
        for (int row = 0; row < std::ssize(column->letterData); ++row)
          if (!column->IsTileCrate(row))
            rows[rows.size() - 1 - row][column->Id] = ToUpper(column->letterData.substr(row, 1))[0];
      ASSERT_EQ(UglyWordIn(rows), "") << Join(rows, "/");
      // One place in each column is drawn, so the next round reads rows of letters that were not
      // side by side before.
      for (const auto& column : level.colData)
        column->RemoveTile(Random().Below(column->maxHeight));
    }
  }
  // Out of 9000 calls some have to change a board; otherwise the loop never met anything ugly and
  // proved nothing.
  EXPECT_GT(changed, 20);
}

TEST_F(RescueLevelsTest, SymmetricHeightsAreHillsOrValleys) {
  LevelBounds low = EconomyBounds();
  // Changed in a local copy. Even with a maximum of 2 the heights reach 4, because neighbours
  // differ by one all the way to the edge or the middle. With an even number of columns the two in
  // the middle are equal.
  low.columnHeightMax = 2;
  using Heights = std::vector<int>;
  for (int i = 0; i < 10; ++i) {
    EXPECT_THAT(PWQLevelData::GetColumnHeights(5, true, low),
                testing::AnyOf(Heights{4, 3, 2, 3, 4}, Heights{2, 3, 4, 3, 2}));
    EXPECT_THAT(PWQLevelData::GetColumnHeights(4, true, low),
                testing::AnyOf(Heights{3, 2, 2, 3}, Heights{2, 3, 3, 2}));
  }
}

TEST_F(RescueLevelsTest, FiveHundredGeneratedLevelsHaveAWordAndComeToAnEnd) {
  App::Player()->SetLevel(301);
  std::map<Outcome, int> outcomes;
  for (int number = 301; number <= 800; ++number) {
    const auto level = Parser().GetLevelData(number);
    const LetterCounts usable = level->CharCount(false);
    ASSERT_TRUE(ShippedWords().TryFormWord(usable)) << level->ToJSON();
    // The sum over all letters is the number of usable tiles, and the next line allows no letter
    // more than three times, crated ones included.
    ASSERT_GE(std::accumulate(usable.begin(), usable.end(), 0), 11);
    ASSERT_LE(std::ranges::max(level->CharCount(true)), 3);
    for (const auto& column : level->colData) ASSERT_EQ(column->FlyingBalloons(), 0);
    ++outcomes[LevelSolver(ShippedWords(), 5).Play(*level, false)];
  }
  // A missing key reads as zero here, so an outcome that never came up passes. Up to 19 of the 500
  // levels may end without a win.
  EXPECT_EQ(outcomes[Outcome::Endless], 0);
  EXPECT_GT(outcomes[Outcome::Won], 480);
}

TEST_F(RescueLevelsTest, EveryShippedLevelIsWonWithCommonWordsInNearlyEveryDeal) {
  std::vector<std::string> fiftieth, last;
  // The second bucket is in lower case on purpose: its level 50 still has to differ from that of
  // A.
  for (const char* bucket : {"A", "b"}) {
    App::Player()->playerBucket = bucket;
    fiftieth.push_back(Design(50));
    last.push_back(Design(PWQDataParser::PREDETERMINED_LEVELS));
    // Bucket b is played to level 100 only, since the two share their levels after that. The
    // comparison of the last level stands for the rest.
    for (int number = 2; number <= (bucket[0] == 'A' ? 300 : 100); ++number) {
      const auto level = Parser().GetLevelData(number);
      ASSERT_EQ(level->level, number);
      int won = 0;
      for (int deal = 0; deal < 5; ++deal)
        won += LevelSolver(ShippedWords(), 5).Play(*level, number <= 15) == Outcome::Won;
      // The letters differ from deal to deal, so two losses in five are accepted.
      EXPECT_GE(won, 3) << bucket << number;
    }
  }
  EXPECT_NE(fiftieth[0], fiftieth[1]);
  EXPECT_EQ(last[0], last[1]) << "only the first hundred differ";
}

TEST_F(RescueLevelsTest, HintsAloneWinEveryLevelInAFewWords) {
  std::vector<int> hints;
  // Every seventh level is enough of a sample: 5, 12, 19 and so on.
  for (int number = 5; number <= PWQDataParser::PREDETERMINED_LEVELS; number += 7) {
    const LevelSolver solver(ShippedWords());
    // The solver counts into this element through the pointer. The reference is used up before the
    // next emplace_back, which may move the vector's contents.
    int& words = hints.emplace_back();
    EXPECT_EQ(
        solver.Play(*Parser().GetLevelData(number), number <= 15, &words, &LevelSolver::HintedMove),
        Outcome::Won)
        << number;
  }
  std::ranges::sort(hints);
  // After sorting, the middle element is the median, so a few long levels do not matter.
  EXPECT_LE(hints[hints.size() / 2], 12);
}

using Places = std::vector<TilePlace>;

// Takes those letters off the list that a word along the line has.
static void FindWords(const PWQLevelData& level, const Places& line, Places& letters) {
  std::string text;
  for (const auto [column, row] : line) text += level.colData[column]->Design()[row];
  // This is the place in the line where the current part begins, and each part moves it on by its
  // length and the dash after it. In "cat--dog" the parts are "cat", "" and "dog", starting at 0,
  // 4 and 5, so DOG takes the tiles 5 to 7 off the list. A part counts as a whole: letters next to
  // a word spoil it.
  size_t start = 0;
  for (const std::string& word : Split(text, "-")) {
    if (word.size() >= 3 && ShippedWords().IsWord(ToUpper(word)))
      for (size_t i = start; i < start + word.size(); ++i) std::erase(letters, line[i]);
    start += word.size() + 1;
  }
}

// Fixed letters are there to be found: down a column, along a row, or along the highest of each.
TEST_F(RescueLevelsTest, EveryFixedLetterIsPartOfAHiddenWord) {
  int boards = 0;
  for (int number = 101; number <= PWQDataParser::PREDETERMINED_LEVELS; ++number) {
    const auto level = Parser().GetLevelData(number);
    Places letters, highest;
    // The rows come first, so that lines[row] finds them, then one line for each column, then the
    // line of highest letters. A column too short for a row adds nothing to it, so the letters on
    // either side of it read as neighbours.
    std::vector<Places> lines(level->TallestColumn());
    for (const auto& column : level->colData) {
      const size_t before = letters.size();
      Places& down = lines.emplace_back();
      for (int row = column->maxHeight - 1; row >= 0; --row) {
        down.push_back({column->Id, row});
        lines[row].push_back(down.back());
        if (IsBoardLetter(column->Design()[row])) letters.push_back(down.back());
      }
      // The column was walked from the top down, so the first letter it added is its highest.
      if (letters.size() > before) highest.push_back(letters[before]);
    }
    lines.push_back(highest);
    // Counted before FindWords empties the list; the check at the end then shows that enough
    // boards had fixed letters at all.
    boards += !letters.empty();
    for (const Places& line : lines) FindWords(*level, line, letters);
    EXPECT_TRUE(letters.empty()) << number;
  }
  EXPECT_GE(boards, 20);
}

TEST_F(RescueLevelsTest, ShippedLevelsRiseInWavesAndNoBoardComesTwice) {
  for (const char* bucket : {"A", "B"}) {
    App::Player()->playerBucket = bucket;
    std::vector<int> goals;
    std::set<std::string> boards;
    for (int number = 1; number <= PWQDataParser::PREDETERMINED_LEVELS; ++number) {
      const auto level = Parser().GetLevelData(number);
      goals.push_back(level->petsRequired());
      std::string board;
      // Covers alone make up the fingerprint, with a bar after each column. Two levels that differ
      // just in pets or letters would count as the same board.
      for (const auto& column : level->colData)
        board += column->tileCrateData + column->tileBalloonData + column->tileSpiderwebData + '|';
      EXPECT_TRUE(boards.insert(board).second) << bucket << number;
    }
    // goals[0] belongs to level 1, so pets(20) adds up levels 21 to 30. The end is formed from the
    // last element's address, because goals[first + 10] would lie outside the vector for the last
    // ten.
    const auto pets = [&](int first) { return std::reduce(&goals[first], &goals[first + 9] + 1); };
    for (int first = 20; first < 100; first += 10) {
      EXPECT_LT(goals[first], goals[first - 1]) << "a chapter begins with a rest: " << first;
      EXPECT_GE(pets(first), pets(first - 10)) << first;
    }
    // For first = 100 this means: levels 101 and 106 ask for at most 5 pets, level 110 for 8, and
    // all ten together for at least 60.
    for (int first = 100; first < 300; first += 10) {
      EXPECT_LE(goals[first], 5) << "a breather: " << first;
      EXPECT_LE(goals[first + 5], 5) << "another halfway: " << first;
      EXPECT_EQ(goals[first + 9], 8) << first;
      EXPECT_GE(pets(first), 60) << first;
    }
  }
}

TEST_F(RescueLevelsTest, AnUpdateReplacesTheCopyUnlessItWasEdited) {
  const auto chapter = [](int height) {
    return Concat(R"({"ch": 0, "lvl": [{"lvl": 1, "c": [{"mch": )", height, "}]}]}");
  };
  // The height serves as a mark that tells which file the parser used, the shipped one or the
  // copy.
  const auto shipping = [&](int height) {
    WriteResource("game/Pawlexa/Levels/Chapter0.txt", chapter(height));
    Parser().Init(true);
    return Parser().GetLevelData(1)->TallestColumn();
  };
  App::Player()->playerBucket = "A";
  EXPECT_EQ(shipping(4), 4);
  EXPECT_EQ(shipping(5), 5);
  Files::Write(Parser().GetChapterFilePath(0), "{\"ch\": 0, \"lv");
  EXPECT_EQ(shipping(5), 5) << "a damaged copy is replaced";
  // This copy is whole and differs from what was shipped, so it counts as edited and its 9 wins
  // over the new 6.
  Files::Write(Parser().GetChapterFilePath(0), chapter(9));
  EXPECT_EQ(shipping(6), 9);
}

TEST_F(RescueLevelsTest, TheEditorSavesWhatItReadIntoTheFileThatItRead) {
  // Without this the board shows no Editor button, as PlayersHaveNoEditor checks.
  CompanyDevices::MakeTestDevice();
  App::Player()->playerBucket = "A";
  // Noted before anything is saved, to show at the end that the file of bucket A was not touched.
  const std::string ofOtherBucket = Design(50);
  App::Player()->playerBucket = "B";
  Play(50);
  Json expected = JsonOf(Design(50));
  Tap("Editor");
  ASSERT_TRUE(Until([] { return Sees("Edit0"); }));
  EXPECT_FALSE(Sees("Save") || Sees("Diff"));

  Tap("Edit0");
  // The digit makes the first entry invalid, so Save stays away. The second is accepted, and its
  // capital is saved in lower case.
  for (const char* typed : {"ab1", "Cat-"}) {
    Tap("Letters");
    for (int i = 0; i < 3; ++i) Do("key Backspace");
    Do(Concat("type ", typed));
    Do("key Return");
    EXPECT_EQ(Sees("Save"), typed[0] == 'C');
  }
  Tap("Done");
  // The unsaved change has to survive a trip to the board and back, where a word is played on the
  // edited level.
  Tap("Test");
  Settle();
  Wait(0.5);
  Do("solve 1");
  Tap("BackToEditor");
  Tap("Diff");
  EXPECT_THAT(Text("Differences"), testing::HasSubstr("but now it is cat-"));
  Tap("Seen");
  Tap("Save");
  EXPECT_TRUE(Logged("writing new data of:"));
  EXPECT_FALSE(Sees("Save"));

  // Reads the files again, so that the comparison is with what was written and not with what the
  // editor held in memory.
  Parser().Init(true);
  const Json saved = JsonOf(Design(50));
  EXPECT_EQ(saved["c"][0]["il"], "cat-");
  // Just the edited column is carried over. If saving changed anything else in the level, the two
  // would differ.
  expected.Edit("c").Set(size_t{0}, saved["c"][0]);
  EXPECT_EQ(saved, expected);
  App::Player()->playerBucket = "A";
  EXPECT_EQ(Design(50), ofOtherBucket);
}

TEST_F(RescueLevelsTest, PlayersHaveNoEditor) {
  Play(3);
  EXPECT_FALSE(Sees("Editor"));
}

}  // namespace
}  // namespace Pawlexa
