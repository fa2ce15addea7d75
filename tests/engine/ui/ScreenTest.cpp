/*
 * Checks what the screen draws, what a point on it hits, when it draws again, and how roots and
 * fitted objects follow the window. The first tests compare the colour of a pixel with the list of
 * graphics hit there, since sorting by canvas, fading and masks may treat the two differently.
 * Another test counts the calls to Draw and Build to show that a still picture costs nothing. The
 * tables run their cases one after another, partly on the same objects, so the order of the cases
 * can matter.
 */
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/layout/FitScreen.h"
#include "engine/ui/layout/SafeArea.h"
#include "tests/engine/ui/UiTest.h"

#include <functional>

namespace {

const Color kRedColor{1, 0, 0}, kBlueColor{0, 0, 1};
// Half of the blue over the red: blue rises to 128 and 127 of the red remains.
constexpr Rgba kHalfBlueOnRed{127, 0, 128};

class ScreenTest : public UiTest {
 protected:
  // Hides the template of the same name in UiTest, which is why other graphics are made with
  // UiTest::Put. Touch is switched on so that the shapes can be hit.
  Shape* Put(const Color& color, const Rect& place, SceneObject* parent = nullptr) {
    Shape* shape = UiTest::Put<Shape>(place, parent);
    shape->SetColor(color);
    shape->SetTouch(true);
    return shape;
  }
};

// Two groups, the red square of one under the blue square of the other. `at` looks where both are
// unless told otherwise.
struct DrawCase {
  const char* name;
  void (*set)(SceneObject* red, SceneObject* blue);  // the groups
  Rgba seen;
  Vec2 at{500, 500};
  // The names of the shapes hit, from front to back.
  const char* hits = "blue red";
};

// The groups reach from 450 to 550 and the squares from 400 to 600. So a mask on the blue group
// leaves it visible at 500, while at 560 only the red one can be seen and hit. The parameters are
// auto, which makes their types dependent and requires the word template before Add and Get.
const DrawCase kDrawCases[] = {
    {"tree order", [](auto*, auto*) {}, kBlue},
    {"moved to front", [](auto* red, auto*) { red->MoveToFront(); }, kRed, {500, 500}, "red blue"},
    {"canvas above",
     [](auto* red, auto*) { red->template Add<Canvas>()->SetOrder(1); },
     kRed,
     {500, 500},
     "red blue"},
    {"higher canvas above",
     [](auto* red, auto* blue) {
       red->template Add<Canvas>()->SetOrder(2);
       blue->template Add<Canvas>()->SetOrder(1);
     },
     kRed,
     {500, 500},
     "red blue"},
    {"hidden canvas",
     [](auto*, auto* blue) { blue->template Add<Canvas>()->SetVisible(false); },
     kRed,
     {500, 500},
     "red"},
    {"inactive", [](auto*, auto* blue) { blue->SetActive(false); }, kRed, {500, 500}, "red"},
    {"switched off",
     [](auto*, auto* blue) { blue->child(0)->template Get<Shape>()->SetEnabled(false); },
     kRed,
     {500, 500},
     "red"},
    {"fade", [](auto*, auto* blue) { blue->template Add<FadeGroup>()->SetAlpha(0.5f); },
     kHalfBlueOnRed},
    {"faded out still takes input",
     [](auto*, auto* blue) { blue->template Add<FadeGroup>()->SetAlpha(0); }, kRed},
    {"fades multiply",
     [](auto* red, auto* blue) {
       // This group holds both squares: red keeps half of its 255, which is 128 over black, and
       // blue ends at 0.
       red->parent()->template Add<FadeGroup>()->SetAlpha(0.5f);
       blue->template Add<FadeGroup>()->SetAlpha(0);
     },
     {128, 0, 0}},
    {"fade that stands alone",
     [](auto* red, auto* blue) {
       red->parent()->template Add<FadeGroup>()->SetAlpha(0);
       // A group that stands alone ignores the fades above it, so blue is drawn in full although
       // its parent is at 0.
       blue->template Add<FadeGroup>()->SetAlone(true);
     },
     kBlue},
    {"lets pointers through",
     [](auto*, auto* blue) { blue->template Add<FadeGroup>()->SetBlocksInput(false); },
     kBlue,
     {500, 500},
     "red"},
    {"inside the mask", [](auto*, auto* blue) { blue->template Add<Mask>(); }, kBlue},
    {"cut by the mask",
     [](auto*, auto* blue) { blue->template Add<Mask>(); },
     kRed,
     {560, 500},
     "red"},
    {"cut by both masks",
     [](auto*, auto* blue) {
       blue->template Add<Mask>();
       blue->child(0)->template Add<Mask>();
       // The copy is larger than both masks and lies inside them, so the outer one must still cut
       // it at 550.
       SceneObject* inner = SceneObject::Copy(blue->child(0), blue->child(0));
       inner->SetSize({400, 400});
     },
     kRed,
     {560, 500},
     "red"},
    {"a canvas leaves the mask",
     [](auto*, auto* blue) {
       blue->template Add<Mask>();
       // A canvas of its own takes the square out of the mask above, for drawing as well as for
       // hits.
       blue->child(0)->template Add<Canvas>()->SetOrder(1);
     },
     kBlue,
     {560, 500}},
};

TEST_F(ScreenTest, DrawsAndHitsInOrder) {
  for (const DrawCase& test : kDrawCases) {
    SCOPED_TRACE(test.name);
    SceneObject* both = Make("Group", {400, 400, 200, 200});
    SceneObject* groups[2];
    for (SceneObject*& group : groups) group = Make("Group", {450, 450, 100, 100}, both);
    Shape* red = Put(kRedColor, {400, 400, 200, 200}, groups[0]);
    Put(kBlueColor, {400, 400, 200, 200}, groups[1]);
    test.set(groups[0], groups[1]);
    EXPECT_EQ(PixelAt(test.at), test.seen);

    std::vector<std::string_view> hits;
    for (const Graphic* hit : Screen::HitAll(test.at)) hits.push_back(hit == red ? "red" : "blue");
    EXPECT_EQ(Join(hits, " "), test.hits);
    // Destroyed at once, so that nothing of this case lies under the squares of the next.
    both->DestroyNow();
  }
}

// No frame runs between the steps, so each hit must follow from the present state of the tree and
// not from what was last drawn.
TEST_F(ScreenTest, HitsWhatStandsThereNowWithinOneFrame) {
  const Vec2 place{450, 450};
  Shape* red = Put(kRedColor, {400, 400, 100, 100});
  Shape* blue = Put(kBlueColor, {400, 400, 100, 100});
  EXPECT_EQ(Screen::Hit(place), blue);
  SceneObject::Destroy(blue);
  EXPECT_EQ(Screen::Hit(place), red);
  red->SetEnabled(false);
  EXPECT_EQ(Screen::Hit(place), nullptr);
  red->SetEnabled(true);
  EXPECT_EQ(Screen::Hit(place), red);
  // A new group changes nothing by itself; it lets pointers through only once it is told to.
  auto* const group = red->object()->Add<FadeGroup>();
  EXPECT_EQ(Screen::Hit(place), red);
  group->SetBlocksInput(false);
  EXPECT_EQ(Screen::Hit(place), nullptr);
  group->SetBlocksInput(true);
  EXPECT_EQ(Screen::Hit(place), red);
  red->object()->SetAnchored({2000, 0});
  EXPECT_EQ(Screen::Hit(place), nullptr);
}

// Counts what the screen asks of it.
class Counted : public Graphic {
 public:
  int drawn = 0, built = 0;
  // Draw goes on to the base class after counting, so the graphic is really drawn.
  void Draw(DrawList& list, float alpha) override {
    ++drawn;
    Graphic::Draw(list, alpha);
  }
  void Build(Mesh& mesh, const Rect& rect) override {
    ++built;
    mesh.AddQuad(rect);
  }
};

TEST_F(ScreenTest, DrawsOnlyWhatChanged) {
  auto* graphic = UiTest::Put<Counted>({0, 0, 100, 100});
  Shape* other = Put(kRedColor, {0, 0, 100, 100});
  // The first drawing and building happen here and are not counted in the cases.
  Frame();

  const struct {
    const char* name;
    std::function<void()> change;
    int drawn, built;
  } cases[] = {
      {"nothing", [] {}, 0, 0},
      {"same colour", [&] { graphic->SetColor({}); }, 0, 0},
      {"same place",
       [&] {
         graphic->object()->SetSize({100, 100});
       },
       0, 0},
      {"colour", [&] { graphic->SetColor(kBlueColor); }, 1, 0},
      {"moved",
       [&] {
         graphic->object()->SetAnchored({5, 5});
       },
       1, 0},
      {"size",
       [&] {
         graphic->object()->SetSize({50, 50});
       },
       1, 1},
      {"another one", [&] { other->SetRadius(10); }, 1, 0},
      {"another one is gone", [&] { SceneObject::Destroy(other); }, 1, 0},
      {"window", [] { renderer().Resize(270, 480); }, 1, 0},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    graphic->drawn = graphic->built = 0;
    test.change();
    // Three frames, so that a graphic drawn in each of them would show as 3 and not as 1.
    Frames(3);
    EXPECT_EQ(graphic->drawn, test.drawn);
    EXPECT_EQ(graphic->built, test.built);
  }
}

TEST_F(ScreenTest, FitsRootsBackgroundsAndSafeAreas) {
  auto* safe = UiTest::Put<SafeArea>({0, 0, 100, 100});
  // The inset at the bottom is ignored, so the safe area loses only the one at the top.
  safe->bottom = false;
  auto* cover = UiTest::Put<FitScreen>({0, 0, 540, 960});
  auto* inside = UiTest::Put<FitScreen>({0, 0, 540, 960});
  inside->mode = FitMode::Inside;
  Frame();

  const struct {
    int width, height;
    Rect root, safe, cover, inside;
  } cases[] = {
      {540, 960, {0, 0, 1080, 1920}, {0, 0, 1080, 1820}, {0, 0, 1080, 1920}, {0, 0, 1080, 1920}},
      // Taller: more shows above and below.
      {540,
       1200,
       {0, -240, 1080, 2400},
       {0, -240, 1080, 2300},
       {-135, -240, 1350, 2400},
       {0, 0, 1080, 1920}},
      // Wider: more shows at both sides.
      {720,
       960,
       {-180, 0, 1440, 1920},
       {-180, 0, 1440, 1820},
       {0, 0, 1080, 1920},
       {0, 0, 1080, 1920}},
  };
  renderer().SetInsets({0, 30, 0, 50});
  for (const auto& test : cases) {
    SCOPED_TRACE(test.width);
    renderer().Resize(test.width, test.height);
    Frame();
    EXPECT_EQ(root_->worldRect(), test.root);
    EXPECT_EQ(safe->object()->worldRect(), test.safe);
    EXPECT_EQ(cover->object()->worldRect(), test.cover);
    EXPECT_EQ(inside->object()->worldRect(), test.inside);
  }
}

TEST_F(ScreenTest, RootsOfLoadedScenesFillTheScreen) {
  Scenes::Register("Lobby", Action([] { SceneObject::Make("Lobby"); }));
  Scenes::Load("Lobby");
  Frames(3);
  // Ends the test if the scene has not arrived after three frames, as the next line uses the
  // object without a check.
  ASSERT_TRUE(Scenes::FindObject("Lobby"));
  EXPECT_EQ(Scenes::FindObject("Lobby")->worldRect(), Screen::visible());
}

TEST_F(ScreenTest, FadeGroupsSayWhoTakesInput) {
  SceneObject* outer = Make("Group", {0, 0, 100, 100});
  SceneObject* inner = Make("Group", {0, 0, 100, 100}, outer);
  auto* outerFade = outer->Add<FadeGroup>();
  auto* innerFade = inner->Add<FadeGroup>();
  EXPECT_TRUE(FadeGroup::TakesInput(inner));
  outerFade->SetTakesInput(false);
  EXPECT_FALSE(FadeGroup::TakesInput(inner));
  // Standing alone cuts the inner group off from the refusal of the outer one, but its own setting
  // still counts, as the last step shows.
  innerFade->SetAlone(true);
  EXPECT_TRUE(FadeGroup::TakesInput(inner));
  innerFade->SetTakesInput(false);
  EXPECT_FALSE(FadeGroup::TakesInput(inner));
}

}  // namespace
