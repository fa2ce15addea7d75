/*
 * Checks how rows, columns and grids place and size their children, and how fitting to content and
 * stretching get along. Build turns template text into a tree under the root and runs a frame, and
 * Places writes the resulting corners and sizes into one string that can be compared at a glance.
 * The later tests change a tree after its first layout and then run Frame or Layout::Now, because
 * the new places are worked out there and not in the setters.
 */
#include "engine/scene/Templates.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/FitContent.h"
#include "engine/ui/layout/Grid.h"
#include "engine/ui/layout/LayoutItem.h"
#include "engine/ui/layout/Row.h"
#include "tests/engine/ui/UiTest.h"

namespace {

class LayoutTest : public UiTest {
 protected:
  // A tree from a template's text, laid out.
  SceneObject* Build(const std::string& text) {
    // A fault in the text fails the test but does not stop it, so wrong places further down may be
    // no more than a result of it.
    std::vector<TemplateFault> faults;
    SceneObject* original = Templates::Read(text, "test.xml", &faults);
    for (const TemplateFault& fault : faults) ADD_FAILURE() << fault.line << ": " << fault.what;
    SceneObject* made = SceneObject::Copy(original, root_);
    // The copy under the root is a tree of its own, so the one that was read can go before the
    // frame lays anything out.
    original->Destroy();
    Frame();
    return made;
  }
  // "left bottom width height" of each child, seen from the lower left corner of the parent.
  static std::string Places(const SceneObject* parent) {
    std::string places;
    for (const SceneObject* child : parent->children()) {
      const Rect own = parent->rect();
      // The child's rect starts at its lower left corner as seen from its own position, so the
      // pivots of child and parent both drop out of the result.
      const Vec2 corner = child->position() + child->rect().position() - own.position();
      // Tenths are kept because centring can give halves, such as 95.5 for a child 9 wide in 200.
      const auto text = [](float number) { return ToText(std::round(number * 10) / 10); };
      places += (places.empty() ? "" : ", ") + text(corner.x) + " " + text(corner.y) + " " +
                text(child->width()) + " " + text(child->height());
    }
    return places;
  }
};

TEST_F(LayoutTest, PlacesChildren) {
  const std::string kTwo = "<object size='40 20'/><object size='60 30'/>";
  struct Case {
    std::string layout, children, places;
  };
  // Without an align the children are centred: 40 + 10 + 60 is 110, which leaves 45 on each side
  // of 200. In the first grid three cells of 50 with two gaps of 10 take 170 and a fourth would
  // need 230, so it starts a new line at 100 - 20 - 5 - 20 = 55. In the row that grows, the first
  // child names no width and starts from 0; the other two take 60 and 20, and the 120 left are
  // shared 1 to 2, giving 40 and 100.
  const Case cases[] = {
      {"<Row spacing='10'/>", kTwo, "45 40 40 20, 95 35 60 30"},
      {"<Row spacing='10' align='UpperLeft'/>", kTwo, "0 80 40 20, 50 70 60 30"},
      {"<Row align='LowerRight' padding='1 2 3 4'/>", kTwo, "97 2 40 20, 137 2 60 30"},
      {"<Row align='UpperLeft' reverse='true'/>", kTwo, "60 80 40 20, 0 70 60 30"},
      {"<Row spacing='20' stretchX='true'/>", kTwo, "0 40 90 20, 110 35 90 30"},
      {"<Row spacing='20' stretchX='true' stretchY='true'/>", kTwo, "0 0 90 100, 110 0 90 100"},
      {"<Column spacing='10' align='UpperLeft'/>", kTwo, "0 80 40 20, 0 40 60 30"},
      {"<Column stretchX='true' align='LowerLeft'/>", kTwo, "0 30 200 20, 0 0 200 30"},
      {"<Column stretchY='true'/>", kTwo, "80 50 40 50, 70 0 60 50"},
      {"<Grid cell='50 20' spacing='10 5' align='UpperLeft'/>", kTwo + kTwo,
       "0 80 50 20, 60 80 50 20, 120 80 50 20, 0 55 50 20"},
      {"<Grid cell='50 20' columns='2' align='LowerRight'/>", kTwo + kTwo,
       "100 20 50 20, 150 20 50 20, 100 0 50 20, 150 0 50 20"},
      {"<Grid cell='50 20' columns='2' align='UpperLeft' centresLast='true'/>",
       kTwo + "<object size='1 1'/>", "0 80 50 20, 50 80 50 20, 25 60 50 20"},
      // What children ask for.
      {"<Row align='MiddleLeft'/>",
       "<object size='40 20'><LayoutItem ignore='true'/></object><object size='9 9' "
       "active='false'/>"
       "<object size='10 20'><LayoutItem width='30'/></object><object size='60 30'/>",
       "80 40 40 20, 95.5 45.5 9 9, 0 40 30 20, 30 35 60 30"},
      {"<Row/>",
       "<object size='40 20'><LayoutItem grow='1'/></object><object size='60 20'/>"
       "<object size='40 20'><LayoutItem width='20' grow='2'/></object>",
       "0 40 40 20, 40 40 60 20, 100 40 100 20"},
      {"<Row/>", "<object size='40 20'><LayoutItem grow='1' most='80'/></object>", "60 40 80 20"},
      {"<Row stretchX='true'/>",
       "<object size='40 20'><LayoutItem width='50'/></object><object size='60 20'/>",
       "0 40 50 20, 50 40 150 20"},
      // A pivot and anchors of a child's own make no difference.
      {"<Row align='UpperLeft'/>", "<object size='40 20' pivot='0 1' anchor='1 0'/>", "0 80 40 20"},
  };
  for (const Case& c : cases) {
    const std::string text = "<object size='200 100'>" + c.layout + c.children + "</object>";
    EXPECT_EQ(Places(Build(text)), c.places) << text;
  }
}

// A layout does not fight a tween or a setter in each frame; it puts children back once something
// it depends on changes, when it is asked directly, or when it is switched on again.
TEST_F(LayoutTest, MovedChildrenStayUntilSomethingChanges) {
  SceneObject* row = Build(
      "<object size='200 100'><Row align='UpperLeft'/><object size='40 20'/><object size='40 20'/>"
      "</object>");
  Tween::MoveY(row->child(0), 300, 0.05f);
  for (int i = 0; i < 10; ++i) Frame();
  EXPECT_FLOAT_EQ(row->child(0)->position().y, 300);
  // The new width of the second child makes the row place both, which also brings back the one
  // that was moved.
  row->child(1)->SetSize({50, 20});
  Frame();
  EXPECT_EQ(Places(row), "0 80 40 20, 40 80 50 20");
  row->child(0)->SetPosition({300, 300});
  Layout::Now(row);
  EXPECT_EQ(Places(row), "0 80 40 20, 40 80 50 20");
  row->child(0)->SetPosition({300, 300});
  // While the row is off, even a new size of its own moves no child.
  row->Get<Row>()->SetEnabled(false);
  row->SetSize({300, 100});
  Frame();
  EXPECT_FLOAT_EQ(row->child(0)->position().x, 300);
  row->Get<Row>()->SetEnabled(true);
  Frame();
  EXPECT_EQ(Places(row), "0 80 40 20, 40 80 50 20");
}

// A bubble: a column that grows with a text that breaks in its width, in a row that grows with it.
TEST_F(LayoutTest, SizesGrowFromTheInsideOut) {
  // The widths come from outside and the heights from inside: the bubble is 300 wide, its padding
  // leaves 280 for the text, and the text's height then adds 20 for the bubble and 10 more for the
  // outer row.
  SceneObject* outer = Build(
      "<object size='10 10'><Row padding='5 5 5 5'/><FitContent fitWidth='true' fitHeight='true'/>"
      "<object name='Bubble' size='300 10'><Column stretchX='true' padding='10 10 10 10'/>"
      "<FitContent fitHeight='true'/>"
      "<object name='Text'><Label size='40' text='Hi'/><FitContent fitHeight='true'/></object>"
      "</object></object>");
  SceneObject *bubble = outer->Find("Bubble"), *text = bubble->Find("Text");
  const float line = text->height();
  EXPECT_GT(line, 30);
  EXPECT_FLOAT_EQ(text->width(), 280);
  EXPECT_FLOAT_EQ(bubble->height(), line + 20);
  EXPECT_EQ(outer->size(), (Vec2{310, line + 30}));

  text->Get<Label>()->SetText("A long text that needs several lines in so narrow a bubble");
  // One call has to carry the new height through all three levels, without a frame in between.
  Layout::Now(outer);
  EXPECT_GT(text->height(), 2 * line);
  EXPECT_FLOAT_EQ(outer->height(), text->height() + 30);
}

// The row stretches the text to its own width while the text wants to fit its words and the row
// wants to fit the text. The layout has to settle without logging a warning.
TEST_F(LayoutTest, OpposingWishesComeToAnEnd) {
  LogCapture log;
  SceneObject* row = Build(
      "<object size='400 100'><Row stretchX='true'/><FitContent fitWidth='true'/>"
      "<object><Label size='40' text='One two three'/><FitContent fitWidth='true' "
      "fitHeight='true'/>"
      "</object></object>");
  // A different width each time makes sure that there is something to lay out again.
  for (int i = 0; i < 3; ++i) {
    row->SetSize({400.f + float(i), 100});
    Frame();
  }
  EXPECT_TRUE(log.lines(LogLevel::Warning).empty());
}

class SizeWatcher : public Component {
 public:
  // Keeps each size it is told of, so a call too many would show as well as a missing one.
  void OnResized() override { seen.push_back(object()->size()); }
  std::vector<Vec2> seen;
};

TEST_F(LayoutTest, TellsOfNewSizesInTheSameFrame) {
  SceneObject* row = Build("<object size='200 100'><Row stretchX='true'/><object/></object>");
  auto* watcher = row->child(0)->Add<SizeWatcher>();
  Frame();
  row->SetSize({300, 100});
  // Setting the size of the row tells the child nothing yet; the next frame stretches it from 200
  // to 300 and tells it once.
  EXPECT_TRUE(watcher->seen.empty());
  Frame();
  EXPECT_EQ(watcher->seen, std::vector{(Vec2{300, 100})});
}

}  // namespace
