/*
 * Drives a ScrollView and a RecyclingList with simulated fingers, wheel and frames, and checks
 * where the content ends up. View builds a view and its content, and Up reads from world
 * rectangles how far the content has moved, so the checks compare what is drawn and not just the
 * view's own numbers. The list tests put a list on the same object as such a view, and Seen turns
 * the rows in sight into text like "0-5".
 */
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/RecyclingList.h"
#include "engine/ui/controls/ScrollView.h"
#include "tests/engine/ui/TouchTest.h"

namespace {

// A view of 400 x 600 in the middle of the screen.
class ScrollTest : public TouchTest {
 protected:
  // Y grows upwards, so content of 2000 is made with its lower edge on that of the view. The frame
  // at the end lets the view lay it out, and from then on its top stands at the view's top.
  ScrollView* View(Vec2 content, bool sideways = false) {
    auto* view = Pad("View", {300, 600, 400, 600})->Add<ScrollView>();
    view->content = Make("Content", {300, 600, content.x, content.y}, view->object());
    view->horizontal = sideways;
    view->vertical = !sideways;
    Frame();
    return view;
  }
  // The distance from the top of the view to that of the content, as the player sees it.
  static float Up(const ScrollView* view) {
    return view->content->worldRect().top() - view->object()->worldRect().top();
  }
  const Vec2 middle_{500, 900};
};

TEST_F(ScrollTest, ContentFollowsTheFinger) {
  ScrollView* view = View({400, 2000});
  std::vector<float> told;
  view->scrolled.Add(view, [&](Vec2 position) { told.push_back(position.y); });
  EXPECT_NEAR(Up(view), 0, 0.1f) << "begins at the beginning";
  // Position runs from 1 at the top to 0 at the bottom, while the offset counts units from the
  // top.
  EXPECT_EQ(view->position(), (Vec2{0, 1}));
  view->inertia = false;
  Press(middle_);
  // These 50 units turn the press into a drag and scroll nothing. The next move goes 200 further
  // up, and its 100 to the side are ignored in a vertical view.
  MoveTo(middle_ + Vec2{0, 50});
  MoveTo(middle_ + Vec2{100, 250});
  EXPECT_NEAR(Up(view), 200, 0.1f) << "from where it became a drag";
  Lift(middle_ + Vec2{100, 250});
  Frames(10);
  EXPECT_NEAR(Up(view), 200, 0.1f);
  // One change, one report: the ten quiet frames add none. The range is 2000 - 600 = 1400 units,
  // so 200 of them leave a position of about 0.857.
  ASSERT_EQ(told.size(), 1u);
  EXPECT_NEAR(told[0], 1 - 200 / 1400.f, 0.001f);
  Wheel(middle_, -1);
  EXPECT_NEAR(Up(view), 320, 0.1f);
}

TEST_F(ScrollTest, OpensInAWindowThatGrowsFromNothing) {
  // At scale 0 the world rectangles have no size, so a view that measured its range in world units
  // would lose the place set meanwhile. Half of 1400 must still come out as 700.
  root_->SetScale(0);
  ScrollView* view = View({400, 2000});
  Frames(2);
  view->SetPosition({0, 0.5f});
  Frames(2);
  root_->SetScale(1);
  Frames(2);
  EXPECT_NEAR(Up(view), 700, 0.1f);
}

TEST_F(ScrollTest, ContentGlidesAndSpringsBack) {
  ScrollView* view = View({400, 4000});
  Swipe(middle_, middle_ + Vec2{0, 300});
  const float lifted = Up(view);
  Frames(10);
  EXPECT_GT(Up(view), lifted + 100);
  Press(middle_);
  const float stopped = Up(view);
  Frames(10);
  EXPECT_NEAR(Up(view), stopped, 0.1f) << "a finger stops it";
  Lift(middle_);

  view->SetPosition({0, 0});
  EXPECT_NEAR(Up(view), 3400, 0.1f);
  Press(middle_);
  // The move of 20 begins the drag. The next 500 pull past the end at 4000 - 600 = 3400, where
  // elastic content gives way by more than 100 but less than 300.
  MoveTo(middle_ + Vec2{0, 20});
  MoveTo(middle_ + Vec2{0, 520});
  EXPECT_GT(Up(view), 3500);
  EXPECT_LT(Up(view), 3700) << "it follows less and less";
  Lift(middle_ + Vec2{0, 520});
  Frames(60);
  EXPECT_NEAR(Up(view), 3400, 0.1f);

  const unsigned changes = SceneObject::changes();
  Frames(3);
  EXPECT_EQ(SceneObject::changes(), changes) << "at rest it costs nothing";

  view->elastic = false;
  Press(middle_);
  MoveTo(middle_ + Vec2{0, 20});
  MoveTo(middle_ + Vec2{0, 520});
  EXPECT_NEAR(Up(view), 3400, 0.1f);
}

// The finger moves in its own time, and a long frame hears of several of its places at once.
TEST_F(ScrollTest, AFlickGoesAsFarHoweverLongTheFrames) {
  ScrollView* view = View({400, 9000});
  // Plays one flick of 240 units in 12 steps of a sixtieth of a second, handing over stepsAFrame
  // of them at a time. With 9, frames come after steps 9 and 12; with 15, press, moves and lift
  // all arrive in a single frame. Feed makes this possible, as it runs no frame of its own.
  const auto flick = [&](int stepsAFrame) {
    constexpr int kSteps = 12;
    view->SetOffset({});
    Feed(RawInput::kDown, middle_);
    for (int step = 1; step <= kSteps; ++step) {
      Feed(step < kSteps ? RawInput::kMove : RawInput::kUp, middle_ + Vec2{0, 20.f * step});
      if (step % stepsAFrame == 0 || step == kSteps) World::Frame(stepsAFrame / 60.);
    }
    for (int frame = 0; frame < 200; ++frame) World::Frame(stepsAFrame / 60.);
    return Up(view);
  };
  const float usual = flick(1);
  // The finger itself covers just 240 units, so the rest must come from the glide.
  EXPECT_GT(usual, 500);
  for (int steps : {2, 6, 9, 12, 15}) {
    EXPECT_GT(flick(steps), usual / 2) << steps;
    EXPECT_LT(flick(steps), usual * 2) << steps;
  }
}

TEST_F(ScrollTest, AScrollIsNoClick) {
  ScrollView* view = View({400, 2000});
  auto* button = Pad("Button", {300, 700, 400, 400}, view->content)->Add<Button>();
  int clicks = 0;
  button->clicked.Add(button, [&] { ++clicks; });
  Swipe(middle_, middle_ + Vec2{0, 100});
  EXPECT_EQ(clicks, 0);
  EXPECT_GT(Up(view), 50);
  // Two seconds for the glide to run out; the tap then aims at where the content has carried the
  // button.
  Frames(120);
  Tap(button->object()->worldRect().centre());
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, ARowThatAFlickHasBroughtTakesTheNextTap) {
  ScrollView* view = View({400, 2000});
  int clicks = 0;
  // 22 rows edge to edge, so one lies under the middle wherever the flick leaves the content.
  for (float y = -1000; y < 1200; y += 100) {
    auto* const row = Pad("Row", {300, y, 400, 100}, view->content)->Add<Button>();
    row->clicked.Add(row, [&] { ++clicks; });
  }
  Swipe(middle_, middle_ + Vec2{0, 150});
  Frames(12);
  Tap(middle_);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, NestedViewsTakeTheirOwnDirection) {
  ScrollView* outer = View({400, 2000});
  // It lies across the middle, so both swipes start on the inner view, and the larger part of the
  // movement decides which view scrolls.
  auto* inner = Pad("Inner", {300, 800, 400, 200}, outer->content)->Add<ScrollView>();
  inner->content = Make("Content", {300, 800, 1200, 200}, inner->object());
  inner->horizontal = true;
  inner->vertical = false;
  Frame();
  Swipe(middle_, middle_ + Vec2{-100, 30});
  EXPECT_GT(inner->offset().x, 50);
  EXPECT_EQ(outer->offset().y, 0);
  const float before = inner->offset().x;
  // Ends the glide of the first swipe, which would otherwise go on during the second and spoil the
  // comparison with before.
  inner->Stop();
  Swipe(middle_, middle_ + Vec2{-30, 100});
  EXPECT_GT(outer->offset().y, 50);
  EXPECT_EQ(inner->offset().x, before);
}

TEST_F(ScrollTest, ItsPlaceSurvivesNewSizes) {
  ScrollView* view = View({400, 2000});
  view->SetOffset({0, 500});
  view->content->SetSize({400, 3000});
  Frame();
  EXPECT_NEAR(Up(view), 500, 0.1f);
  // The range is now 700 - 600 = 100, so the offset of 500 is cut to 100. Content smaller than the
  // view, as below, has no range and stays at the top.
  view->content->SetSize({400, 700});
  Frame();
  EXPECT_NEAR(Up(view), 100, 0.1f);
  view->content->SetSize({400, 200});
  Frame();
  EXPECT_NEAR(Up(view), 0, 0.1f);
}

TEST_F(ScrollTest, ScrollsToAChildAndShowsItsBar) {
  ScrollView* view = View({400, 2000});
  view->bar = Make("Bar", {}, Make("Track", {700, 600, 10, 600}));
  SceneObject* child = Make("Child", {300, 100, 100, 100}, view->content);
  view->ScrollTo(child, 0.2f);
  Frame();
  EXPECT_GT(child->worldRect().centre().y, 150);
  Frames(15);
  EXPECT_NEAR(child->worldRect().centre().y, 900, 0.5f);
  // A child at the very bottom can't be brought to the centre, so the scroll stops at the end.
  // Without a duration it takes effect before the next frame.
  child->SetWorldPosition({500, view->content->worldRect().bottom()});
  view->ScrollTo(child);
  EXPECT_EQ(view->position(), (Vec2{0, 0}));
  EXPECT_NEAR(view->bar->anchorMin().y, 0, 0.001f);
  // The view shows 600 of 2000 units, which is 0.3 of the track.
  EXPECT_NEAR(view->bar->anchorMax().y, 0.3f, 0.001f);
  view->content->SetSize({400, 500});
  Frame();
  EXPECT_FALSE(view->bar->active());
}

// ---- RecyclingList ----

struct Cell : Component, ListRow {
  // Called by the list when it gives a row its number, so told counts how often rows are filled.
  void ScrollCellIndex(int i) override {
    index = i;
    ++told;
  }
  void OnCreated() override { ++made; }
  int index = -1;
  static inline int told = 0, made = 0;
};

class RecyclingTest : public ScrollTest {
 protected:
  // A row of 90 and a gap of 10 make steps of 100 downwards; sideways a width of 100 makes them
  // 110. The counters are static, so they start again here for each list.
  RecyclingList* List(bool sideways = false) {
    Cell::told = Cell::made = 0;
    ScrollView* view = View({400, 600}, sideways);
    auto* list = view->object()->Add<RecyclingList>();
    list->row = SceneObject::MakeTemplate("Row");
    list->row->SetSize({100, 90});
    list->row->Add<Cell>();
    list->spacing = 10;
    row_ = list->row;
    return list;
  }
  // Relies on List having run, since row_ is null until then.
  void TearDown() override { row_->Destroy(); }

  // The rows on the screen, from the top, as "first-last"; broken if one is out of its place.
  static std::string Seen(const RecyclingList* list) {
    const auto* view = list->Get<ScrollView>();
    std::vector<int> seen;
    for (const Cell* cell : view->content->GetAllBelow<Cell>()) {
      if (!cell->object()->worldRect().Overlaps(view->object()->worldRect())) continue;
      // Row n begins n * 100 below the top of the content. Sideways lists have other steps, so
      // their places aren't checked here.
      const float top = Up(view) - float(cell->index) * 100;
      const Rect place = cell->object()->worldRect();
      if (view->vertical) {
        EXPECT_NEAR(place.top(), view->object()->worldRect().top() + top, 0.1f) << cell->index;
      }
      seen.push_back(cell->index);
    }
    std::sort(seen.begin(), seen.end());
    if (seen.empty()) return "none";
    // Sorted numbers without gaps or doubles span exactly their count: 2497 to 2503 makes 7.
    EXPECT_EQ(seen.back() - seen.front() + 1, int(seen.size()));
    return ToText(seen.front()) + "-" + ToText(seen.back());
  }
  SceneObject* row_ = nullptr;
};

TEST_F(RecyclingTest, ThousandsOfRowsTakeAScreenfulOfObjects) {
  RecyclingList* list = List();
  list->SetCount(5000);
  Frame();
  EXPECT_EQ(Seen(list), "0-5");
  EXPECT_FLOAT_EQ(list->Get<ScrollView>()->content->height(), 499990);
  list->JumpTo(2500);
  Frame();
  // Row 2500 is centred, with three rows above and three below; the edges of the view cut the
  // outermost in half.
  EXPECT_EQ(Seen(list), "2497-2503");
  EXPECT_NEAR(list->RowOf(2500)->worldRect().centre().y, 900, 0.6f);
  EXPECT_EQ(list->RowOf(0), nullptr);
  list->JumpTo(4999, 0.2f);
  Frames(20);
  EXPECT_EQ(Seen(list), "4994-4999");
  EXPECT_LE(Cell::made, 10);

  Cell::told = 0;
  Frames(5);
  EXPECT_EQ(Cell::told, 0);
  list->Refresh();
  Frame();
  EXPECT_GE(Cell::told, 6);
}

TEST_F(RecyclingTest, ANewCountKeepsThePlace) {
  RecyclingList* list = List();
  list->SetCount(100);
  list->JumpTo(50);
  Frame();
  const std::string before = Seen(list);
  SceneObject* row = list->RowOf(50);
  list->SetCount(1000);
  Frame();
  EXPECT_EQ(Seen(list), before);
  EXPECT_EQ(list->RowOf(50), row);
  list->SetCount(20);
  Frame();
  // 20 rows take 1990 units, far less than the old offset, so the list falls back to its new end.
  EXPECT_EQ(Seen(list), "14-19");
  list->SetCount(0);
  Frame();
  EXPECT_EQ(Seen(list), "none");
  list->SetCount(2);
  Frame();
  EXPECT_EQ(Seen(list), "0-1");
}

TEST_F(RecyclingTest, ARowThatWasTakenAwayIsNotUsedAnew) {
  RecyclingList* list = List();
  list->SetCount(100);
  Frame();
  SceneObject* row = list->RowOf(2);
  row->SetParent(root_);
  list->JumpTo(50);
  Frame();
  // Had the list used the row again after the jump, it would bear a new number.
  EXPECT_EQ(row->Get<Cell>()->index, 2);
  row->SetParent(list->Get<ScrollView>()->content);
  Frame();
  EXPECT_EQ(list->RowOf(2), nullptr);
}

TEST_F(RecyclingTest, RunsSidewaysToo) {
  RecyclingList* list = List(true);
  list->SetCount(100);
  Frame();
  // Row 3 starts at 330, within the width of 400, and row 4 at 440, outside it.
  EXPECT_EQ(Seen(list), "0-3");
  Swipe(middle_, middle_ - Vec2{150, 0});
  Frames(100);
  EXPECT_GT(list->Get<ScrollView>()->offset().x, 100);
  list->JumpTo(5);
  EXPECT_NEAR(list->RowOf(5)->worldRect().centre().x, 500, 0.1f);
  // Row 5 begins at 500 - 50 = 450, and row 4 ends a gap of 10 before it.
  EXPECT_NEAR(list->RowOf(4)->worldRect().right(), 440, 0.1f);
}

}  // namespace
