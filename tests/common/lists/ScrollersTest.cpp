/*
 * Spins a reel of four views over a strip of ten symbols, and scrolls long lists that reuse a few
 * cells. The reel tests read which symbol stands in which place before and after a spin. In the
 * list tests the fixture itself is the data source: the list asks it for the count and start
 * position and hands it cells to fill, and each cell keeps the index it was given. Places are then
 * measured from the list's upper left corner.
 */
#include "common/lists/RecyclableScrollRect.h"
#include "common/lists/Scroller.h"
#include "engine/ui/layout/Row.h"
#include "tests/support/GameTest.h"

namespace {
struct Symbol : ScrollerIteamData {
  explicit Symbol(int number) : number(number) {}
  int number;
};
// Keeps the number it was last given; -1 means it was never set up. The cast holds because the
// strips here contain nothing but Symbol.
struct SymbolView : ScrollerIteam {
  int shown = -1;
  void SetUp(const ScrollerIteamData& data) override {
    shown = static_cast<const Symbol&>(data).number;
  }
};
struct Cell : Component, ICell {
  int id = -1;
  int GetId() const override { return id; }
};
}  // namespace

class ScrollerTest : public GameTest {
 protected:
  // Four views, 100 units apart, and a strip of ten symbols.
  void MakeReel(bool horizontal, bool invert) {
    SceneObject* const object = Make("Reel", {200, 200, 400, 400});
    if (horizontal) {
      object->Add<Row>();
    } else {
      // Reversed, the column stacks from below, which is the order in which Shown reads an upright
      // reel.
      object->Add<Column>()->SetReverse(true);
    }
    reel_ = object->Add<Scroller>();
    for (int i = 0; i < 4; ++i)
      reel_->ScrollingItems.push_back(Make("Symbol", {0, 0, 100, 100}, object)->Add<SymbolView>());
    reel_->Init({}, horizontal, invert);
    for (int i = 0; i < 10; ++i) strip_.push_back(std::make_shared<Symbol>(i));
    reel_->SetData(strip_, invert);
    Frame();
  }
  // What stands in the four places, from the left or from below.
  std::vector<int> Shown() const {
    std::vector<int> shown(4, -1);
    for (const auto& item : reel_->ScrollingItems) {
      const Vec2 at = item->object()->position();
      // Four places of 100 around the middle have their centres at -150, -50, 50 and 150. Adding
      // 150 and dividing by 100 gives 0 to 3, so an item at 50 is in place 2.
      const float place = ((reel_->scrollHorizontal ? at.x : at.y) + 150) / 100;
      const int whole = static_cast<int>(std::lround(place));
      // Items must rest on a place, to within 1 unit. A place that no item fills stays -1 and
      // fails the comparison.
      EXPECT_NEAR(place, float(whole), 0.01f);
      if (whole >= 0 && whole < 4) shown[size_t(whole)] = static_cast<SymbolView&>(*item).shown;
    }
    return shown;
  }

  Scroller* reel_ = nullptr;
  Scroller::Strip strip_;
};

TEST_F(ScrollerTest, ASpinShowsTheStripInOrder) {
  struct Case {
    bool horizontal, invert, beyond;
    std::vector<int> before, after;
  };
  // Symbol 6 must end where symbol 0 stood. Without invert the strip runs from right to left, so 3
  // 2 1 0 becomes 9 8 7 6. Winding beyond the ends must not change the outcome.
  for (const Case& c : {Case{true, false, false, {3, 2, 1, 0}, {9, 8, 7, 6}},
                        Case{true, true, true, {0, 1, 2, 3}, {6, 7, 8, 9}},
                        Case{false, true, false, {0, 1, 2, 3}, {6, 7, 8, 9}}}) {
    // MakeReel appends to the strip, so the symbols of the previous case have to go first.
    strip_.clear();
    MakeReel(c.horizontal, c.invert);
    EXPECT_EQ(reel_->itemSpace(), 100);
    EXPECT_EQ(Shown(), c.before);
    reel_->isWindStart = reel_->isWindEnd = c.beyond;
    reel_->SetWind(0.3f, 0.2f);
    int stopped = 0;
    // Adds 1 when the reel has already stopped and 100 when it is still scrolling. A sum of
    // exactly 1 therefore proves one call, made after the stop.
    reel_->StartSpin(6, 1, [&] { stopped += reel_->isScrolling() ? 100 : 1; });
    Frames(50);
    EXPECT_TRUE(reel_->isScrolling());
    Frames(80);
    EXPECT_EQ(stopped, 1);
    EXPECT_EQ(Shown(), c.after);
  }
}

TEST_F(ScrollerTest, WindsUpBackwards) {
  MakeReel(true, false);
  reel_->isWindStart = true;
  reel_->SetWind(0.3f, 0);
  reel_->StartSpin(3, 1, {});
  const float before = reel_->ScrollingItems[0]->object()->position().x;
  Frames(31);
  // The wind of 0.3 is a share of the item space: 0.3 * 100 = 30 units. This reel spins to the
  // right, so winding up moves it left.
  EXPECT_NEAR(reel_->ScrollingItems[0]->object()->position().x, before - 30, 0.5f);
}

class RecyclableScrollRectTest : public GameTest, public IRecyclableScrollRectDataSource {
 protected:
  int GetItemCount() override { return count_; }
  void SetCell(ICell& cell, int index) override {
    // The list must not ask for an item past the end, even when it starts at the last one.
    EXPECT_LT(index, count_);
    static_cast<Cell&>(cell).id = index;
  }
  int GetStartPos() override { return start_; }

  RecyclableScrollRect* MakeList(Vec2 size, bool grid = false) {
    SceneObject* const view = Pad("List", {100, 200, size.x, size.y});
    auto* const list = view->Add<RecyclableScrollRect>();
    list->content = Make("Content", {100, 200, size.x, size.y}, view);
    list->PrototypeCell = Make("Cell", {0, 0, 200, 50}, view);
    list->PrototypeCell->Add<Cell>();
    list->IsGrid = grid;
    return list;
  }
  // From the upper left corner of the list.
  Vec2 PlaceOf(RecyclableScrollRect* list, int index) {
    auto* const cell = static_cast<Cell*>(list->FindCellByIndex(index));
    // A cell that is not there gets a place that none of the checks accept.
    if (!cell) return {-1, -1};
    const Rect view = list->object()->worldRect(), place = cell->object()->worldRect();
    // World y grows upwards, so the subtraction is turned round to give a distance down from the
    // top.
    return {place.left() - view.left(), view.top() - place.top()};
  }

  int count_ = 100, start_ = 0;
};

TEST_F(RecyclableScrollRectTest, ShowsCellsFromTheStartPosition) {
  struct Case {
    int start;
    CellPositionType type;
    int seen;
    float place;  // of the cell seen
  };
  // Cells keep their shape: 200 by 50 stretched to the width of 400 becomes 100 high, and six fill
  // the view. Starting at 99 therefore stops with 94 on top, as 100 - 6 = 94. Centered leaves half
  // a cell, 50, above the start.
  for (const Case& c :
       {Case{0, CellPositionType::Default, 0, 0}, Case{40, CellPositionType::Default, 40, 0},
        Case{40, CellPositionType::Centered, 40, 50}, Case{99, CellPositionType::Default, 94, 0}}) {
    start_ = c.start;
    auto* const list = MakeList({400, 600});
    list->CellType = c.type;
    list->Initialize(this);
    Frame();
    EXPECT_NEAR(PlaceOf(list, c.seen).y, c.place, 0.1f);
    // A hundred items must not mean a hundred cells; those scrolled out of reach are reused.
    EXPECT_LE(list->object()->GetAllBelow<Cell>(true).size(), 16u);
    EXPECT_FALSE(list->FindCellByIndex(c.start == 0 ? 50 : 0));
  }
}

TEST_F(RecyclableScrollRectTest, GridsFillTheirLines) {
  count_ = 8;
  auto* const list = MakeList({600, 600}, true);
  // A grid has at least two segments, so 1 is raised to 2.
  list->SetSegments(1);
  EXPECT_EQ(list->Segments(), 2);
  list->SetSegments(3);
  list->Initialize(this);
  Frame();
  // Three columns of 200 fill the width, so cells stay 50 high. Index 5 is the third cell of the
  // second line, at 400 across and 50 down.
  EXPECT_NEAR(PlaceOf(list, 5).x, 400, 0.1f);
  EXPECT_NEAR(PlaceOf(list, 5).y, 50, 0.1f);
  EXPECT_EQ(list->object()->GetAllBelow<Cell>().size(), 8u);

  count_ = 2;  // made anew, with nothing left of before
  list->Initialize();
  Frame();
  EXPECT_EQ(list->object()->GetAllBelow<Cell>().size(), 2u);
}

TEST_F(RecyclableScrollRectTest, ScrollsByCellsAndByHand) {
  auto* const list = MakeList({400, 600});
  list->Initialize(this);
  Frame();
  list->ScrollByAmountCell(3, 0.5f);
  Frames(40);
  EXPECT_NEAR(PlaceOf(list, 3).y, 0, 0.1f);
  // Dragging 200 down pulls cell 3 from the top to about 200; the check leaves 60 either way.
  Swipe({300, 700}, {300, 500}, 20);
  EXPECT_NEAR(PlaceOf(list, 3).y, 200, 60);

  auto* const sideways = MakeList({600, 50});
  sideways->Direction = DirectionType::Horizontal;
  sideways->Initialize(this);
  sideways->ScrollByAmountCell(2, 0.1f);
  Frames(20);
  EXPECT_NEAR(PlaceOf(sideways, 2).x, 0, 0.1f);
}
