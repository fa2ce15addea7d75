/*
 * Generates crosswords from seeded random numbers and reads the finished grid back cell by cell,
 * apart from the generator's own records. Both accounts must agree: the same words, in one
 * connected piece, within the size allowed. Since layouts differ from seed to seed, the tests
 * mostly check rules that hold for any of them, and compare exact results only where a word list
 * leaves no choice.
 */
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "tests/support/GameTest.h"
#include "words/levels/crossword/CrosswordDisplay.h"
#include "words/levels/crossword/CrosswordGenerator.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;

class CrosswordTest : public GameTest {
 protected:
  // All words of two letters and more that can be read in the layout, across and down.
  static std::multiset<std::string> ReadAll(const Crossword& board) {
    std::multiset<std::string> found;
    for (const bool down : {false, true}) {
      const int lines = down ? board.Width() : board.Height();
      const int length = down ? board.Height() : board.Width();
      for (int line = 0; line < lines; ++line) {
        std::string word;
        // Runs one step past the edge, where the cell counts as empty without asking the board.
        // That closes a word which ends at the border.
        for (int i = 0; i <= length; ++i) {
          const char32_t letter = i == length ? Crossword::kEmpty
                                  : down      ? board.At(line, i)
                                              : board.At(i, line);
          if (letter != Crossword::kEmpty) {
            AppendCodePoint(word, letter);
            continue;
          }
          // Counts letters, not bytes, so a lone Ñ is not taken for a word. Single letters are
          // skipped because they belong to a word in the other direction.
          if (LetterCount(word) > 1) found.insert(word);
          word.clear();
        }
      }
    }
    return found;
  }

  // Crossings join all words to one piece.
  static bool IsConnected(const Crossword& board) {
    std::set<std::pair<int, int>> left;
    for (int y = 0; y < board.Height(); ++y)
      for (int x = 0; x < board.Width(); ++x)
        if (board.At(x, y) != Crossword::kEmpty) left.insert({x, y});
    std::vector<std::pair<int, int>> reached = {*left.begin()};
    left.erase(left.begin());
    while (!reached.empty()) {
      const auto [x, y] = reached.back();
      reached.pop_back();
      for (const auto& next : {std::pair(x + 1, y), {x - 1, y}, {x, y + 1}, {x, y - 1}})
        if (left.erase(next)) reached.push_back(next);
    }
    return left.empty();
  }

  CrosswordGenerator generator;
};

// Goes on until 500 layouts have placed all their words, with 5000 seeds as the limit. Layouts
// that left words out are checked just the same, but do not count towards the 500.
TEST_F(CrosswordTest, FiveHundredLayouts) {
  const CrosswordGenerator::Words lists[] = {
      {"DEN", "DIN", "DINE", "DING", "DINGY", "DENY", "DYE", "END", "NINE", "DYING", "DENYING"},
      {"LOS", "SOL", "AÑO", "SAÑA", "LOSA", "SOLA"},
      {"GYM", "MY"},
      {"TEN", "NET", "TENT", "ANT", "NEAT", "TENANT", "TAN", "EAT", "TEA", "ATE", "EATEN", "ANTE",
       "NEATEN", "TENET"},
  };
  int whole = 0;
  for (uint64_t seed = 0; whole < 500; ++seed) {
    ASSERT_LT(seed, 5000u);
    Random().Seed(seed);
    // The lists take turns by seed: 0 to 3, then from the first again.
    const CrosswordGenerator::Words& words = lists[seed % std::size(lists)];
    generator.Generate(words, 12, 12);
    const Crossword& board = generator.GetBoard();
    // A failure prints the seed, which is enough to make the same layout again.
    SCOPED_TRACE(Concat(seed, "\n", board.ToString()));
    whole += generator.usedAllWords();

    // Nothing stands there but the words placed, each where it says.
    std::multiset<std::string> placed;
    for (const auto& [word, place] : board.WordTuples) {
      placed.insert(word);
      for (size_t i = 0; i < LetterCount(word); ++i) {
        const int along = static_cast<int>(i);
        const bool down = place.dir == WordTuple::kDown;
        std::string letter;
        AppendCodePoint(letter,
                        board.At(place.x + (down ? 0 : along), place.y + (down ? along : 0)));
        ASSERT_EQ(letter, LetterAt(word, i));
      }
    }
    // Equality works both ways. A placed word that cannot be read would be missing, and two words
    // side by side that happen to form a third would add one that nobody placed.
    ASSERT_EQ(ReadAll(board), placed);
    ASSERT_TRUE(IsConnected(board));
    ASSERT_LE(board.Width(), 12);
    // Layouts are never taller than wide.
    ASSERT_LE(board.Height(), board.Width());
    ASSERT_EQ(generator.usedAllWords(), placed.size() == words.size());
  }
}

// With nothing to cross, the word lies at the origin whatever the seed. The width of 4 also shows
// that Ü takes one cell.
TEST_F(CrosswordTest, OneWordLiesAcross) {
  for (uint64_t seed = 0; seed < 4; ++seed) {
    Random().Seed(seed);
    generator.Generate({"ÜBEN"}, 12, 12);
    const Crossword& board = generator.GetBoard();
    const WordTuple& place = board.WordTuples.at("ÜBEN");
    EXPECT_THAT((std::array{place.x, place.y, place.dir, board.Width(), board.Height()}),
                ElementsAre(0, 0, WordTuple::kAcross, 4, 1));
    EXPECT_EQ(board.ToString(), "ÜBEN");
    EXPECT_EQ(board.CountFreeSpaces(), 0);
  }
}

TEST_F(CrosswordTest, WordsThatDoNotFitAreLeftOver) {
  // The two words share no letter, so the second has nowhere to cross the first. Which of them is
  // dropped is left open.
  generator.Generate({"CAT", "DOG"}, 12, 12);
  EXPECT_FALSE(generator.usedAllWords());
  EXPECT_EQ(generator.droppedWords().size(), 1u);

  // Too long for the grid, also when it comes first.
  generator.Generate({"CROSSWORDPUZZLES"}, 12, 12);
  EXPECT_FALSE(generator.usedAllWords());
  Crossword board(5, 5);
  EXPECT_FALSE(board.AddWord("LETTER"));
  EXPECT_TRUE(board.AddWord("TREE"));
  // The same word a second time is refused, even on a board that has taken it once.
  EXPECT_FALSE(board.AddWord("TREE"));
}

TEST_F(CrosswordTest, OfManyLayoutsTheOneWithTheLargestCellsIsKept) {
  const CrosswordGenerator::Words words = {"TEN", "TENT",  "NEAT", "TENANT", "TAN",
                                           "TEA", "EATEN", "ANTE", "TENET"};
  // The size of a cell when the layout has to fit an area of 10 by 7. A board of 8 by 7 gives the
  // smaller of 1.25 and 1, so 1.
  const auto cells = [&] {
    const Crossword& board = generator.GetBoard();
    return std::min(10.0 / board.Width(), 7.0 / board.Height());
  };
  double first = 0, largest = 0;
  for (uint64_t seed = 0; seed < 20; ++seed) {
    Random().Seed(seed);
    ASSERT_TRUE(generator.GenerateLargest(words, 12, 12, {.runs = 100, .layouts = 1}));
    first += cells();
    // The same seed again, so that both calls start from the same random numbers and differ only
    // in their options.
    Random().Seed(seed);
    ASSERT_TRUE(generator.GenerateLargest(words, 12, 12, {.runs = 100, .down = "TENT"}));
    largest += cells();
    EXPECT_TRUE(generator.usedAllWords());
    EXPECT_EQ(generator.GetBoard().WordTuples.size(), words.size());
    EXPECT_EQ(generator.GetBoard().WordTuples.at("TENT").dir, WordTuple::kDown);
  }
  // Sums over 20 seeds are compared, since a single first layout may already be a good one. The
  // gain has to be more than 15 percent.
  EXPECT_GT(largest, 1.15 * first);
  EXPECT_FALSE(generator.GenerateLargest({"CAT", "DOG"}, 12, 12, {.runs = 5}));
}

TEST_F(CrosswordTest, ShowsALayout) {
  SceneObject* const page = SceneObject::Make("page");
  SceneObject* const cell = SceneObject::Make("cell", page);
  cell->Add<Image>();
  SceneObject::Make("letter", cell)->Add<Label>();
  auto* const display = page->Add<CrosswordDisplay>();
  display->cell = cell;
  display->grid = SceneObject::Make("grid", page)->Add<Grid>();
  display->emptyShare = SceneObject::Make("empty", page)->Add<Label>();
  display->droppedWords = SceneObject::Make("dropped", page)->Add<Label>();

  generator.Generate({"GYM", "MY"}, 12, 12);
  display->Show(generator);
  // Shown twice on purpose: the second call has to replace the cells of the first, or there would
  // be 12 images.
  display->Show(generator);
  const auto images = display->grid->object()->GetAllBelow<Image>();
  // GYM and MY cross in one letter and fill four cells of a 3 by 2 grid. The two empty ones are
  // half transparent and make up the 33.3 percent.
  ASSERT_EQ(images.size(), 6u);
  EXPECT_EQ(std::count_if(images.begin(), images.end(),
                          [](const Image* image) { return image->color().a == 0.5f; }),
            2);
  EXPECT_EQ(display->emptyShare->text(), "33.3% empty");
  EXPECT_EQ(display->droppedWords->text(), "no dropped words");
  generator.Generate({"GYM", "CAT"}, 12, 12);
  display->Show(generator);
  EXPECT_TRUE(display->droppedWords->text().starts_with("dropped words: "));
}
