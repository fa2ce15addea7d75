/*
 * Checks the board whose answers cross in a grid, where one cell can belong to two lines. Crossing
 * makes the smallest such level, CAT and COT sharing their C, and the tests load it, submit
 * answers or reveal cells, and read the lines back. Much of it turns on one letter completing two
 * answers at once. The last test feeds in layouts that cannot work and expects a usable board all
 * the same.
 */
#include "tests/words/board/BoardTest.h"
#include "words/board/WordRegionCrossword.h"

class CrosswordBoardTest : public BoardTest {
 protected:
  // The base constructor has already made another game's board; this one replaces it before a test
  // begins.
  CrosswordBoardTest() { MakeBoard(GameId::Pocketril); }
  static std::shared_ptr<GameLevel> Crossing(std::string_view size = "3|3",
                                             std::string_view coords = "0,0,0|0,0,1") {
    // The size is rows|columns, and each place is row,column,direction with 0 for across and 1 for
    // down. By default both answers start in the upper left cell.
    const auto level = LevelOf("CAT|COT");
    level->gridSize = size;
    level->coords = coords;
    return level;
  }
  static std::string Children() {
    std::vector<std::string> names;
    for (const SceneObject* const child : board().object()->children()) {
      const auto* const cell = child->Get<Cell>();
      names.push_back(cell ? cell->letter : child->name());
    }
    return Join(names, "; ");
  }
};

TEST_F(CrosswordBoardTest, CrossingAnswersShareTheirCell) {
  Load(Crossing());
  EXPECT_EQ(
      Children(),
      "C; A; T; O; cell 1,1 (empty); cell 2,1 (empty); T; cell 1,2 (empty); cell 2,2 (empty)");
  EXPECT_EQ(board().lines[0]->cells[0], board().lines[1]->cells[0]);

  board().CheckAnswer("CAT");
  // COT shows 100 because its first cell is CAT's. The one hint after this makes it 110, still not
  // complete.
  EXPECT_EQ(Progress(), "111 100");
  board().lines[1]->ShowHint();
  EXPECT_EQ(Lines(), "CAT. COT");
}

TEST_F(CrosswordBoardTest, AnswerThatCrossingsCompleteCounts) {
  const auto level = LevelOf("IT|NO|IN|TO");
  level->gridSize = "2|2";
  level->coords = "0,0,0|1,0,0|0,0,1|0,1,1";
  Load(level);
  // The grid reads IT over NO, so IN and TO stand in its columns. IT alone gives each of them one
  // letter; NO gives the second, and all four are found with two answers.
  board().CheckAnswer("IT");
  EXPECT_EQ(Lines(), "IT. NO IN TO");
  board().CheckAnswer("NO");
  EXPECT_EQ(Lines(), "IT. NO. IN. TO.");
}

struct FoundWords : Component {
  void Found(const std::string& word) { words += word + " "; }
  std::string words;
};

TEST_F(CrosswordBoardTest, OneHintMayCompleteBothAnswersOfACrossing) {
  auto* const found = root_->Add<FoundWords>();
  Load(Crossing());
  board().addOnWordFoundAction(found, &FoundWords::Found);
  // Leaves just the shared C hidden, so both answers wait for the same cell.
  for (LineWord* const line : board().lines)
    for (const size_t cell : {1, 2}) line->ShowHint(line->cells[cell]);
  Cell* const shared = board().lines[0]->cells[0];
  board().DoFreeHint(board().lines[0], shared, nullptr);
  EXPECT_EQ(Lines(), "CAT. COT.");
  // The hint is given for CAT, yet the crossing COT is told first. Each is told once.
  EXPECT_EQ(found->words, "COT CAT ");
}

TEST_F(CrosswordBoardTest, AHintThatIsAPresentMayCompleteBothAnswersOfACrossing) {
  Load(Crossing());
  for (LineWord* const line : board().lines)
    for (const size_t cell : {1, 2}) line->ShowHint(line->cells[cell]);
  // The board picks the cell itself, but only the shared one is left to pick.
  board().HintReward();
  EXPECT_EQ(Lines(), "CAT. COT.");
}

TEST_F(CrosswordBoardTest, GridFitsTheSafeArea) {
  Load(Crossing("10|5"));
  board().safeAreaWithinParent->Stretch();
  board().safeAreaWithinParent->SetAnchor({0.5f, 0.5f});
  // Ten rows and five columns need 400 by 800 at full scale. The tighter side decides: 300 of 400
  // gives 0.75, and 400 of 800 gives 0.5 however wide the area is.
  const struct {
    Vec2 area;
    float scale;
  } cases[] = {{{400, 800}, 1}, {{300, 800}, 0.75f}, {{800, 400}, 0.5f}};
  for (const auto& c : cases) {
    board().safeAreaWithinParent->SetSize(c.area);
    Frame();
    EXPECT_FLOAT_EQ(board().object()->scale().x, c.scale);
  }
}

TEST_F(CrosswordBoardTest, BrokenLayoutIsMadeAnew) {
  const struct {
    std::string size, coords, why;
  } cases[] = {
      {"3", "0,0,0|0,0,1", "no such grid"},
      {"3|3", "0,0,0", "not a place for each answer"},
      {"3|3", "0,0,0|0,0,1|1,1,1", "not a place for each answer"},
      {"3|3", "0,x,0|0,0,1", "not able to parse 0,x,0"},
      {"3|3", "0,1,0|0,1,1", "beyond the grid: CAT"},
      {"3|3", "0,0,0|0,1,1", "crosses another letter: COT"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.why);
    MakeBoard(GameId::Pocketril);
    Load(Crossing(c.size, c.coords));
    EXPECT_TRUE(Logged(c.why));
    EXPECT_EQ(Lines(), "CAT COT");
    const LineWord& across = *board().lines[0];
    const LineWord& down = *board().lines[1];
    int shared = 0;
    // The new layout must still cross: exactly one cell belongs to both answers.
    for (const Cell* const cell : across.cells) shared += down.Has(cell);
    EXPECT_EQ(shared, 1);
  }
  EXPECT_TRUE(Logged("A list holds something else: x"));
}
