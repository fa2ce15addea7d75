/*
 * Lifts buttons out of a darkened screen and checks that they keep their place, take taps while
 * the others don't, and return to their row unchanged. SetUp notes where the row's layout has put
 * the buttons, and ExpectAllBack compares with those notes once a spotlight has ended. Fades are
 * set to 0 where a test wants the result within a frame, and to a real length where it looks at
 * the time in between.
 */
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Row.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Spotlight.h"
#include "tests/engine/ui/TouchTest.h"

namespace {

// A row of four white buttons, and a spotlight on an object of its own.
class SpotlightTest : public TouchTest {
 protected:
  void SetUp() override {
    row_->Add<Row>()->SetSpacing(50);
    for (SceneObject*& button : buttons_) {
      button = Pad("Button", {0, 0, 200, 200}, row_);
      button->SetScale(0.9f);
      button->Add<Shape>()->SetRadius(0);
      button->Add<Button>()->clicked.Add(button, [this] { ++clicks_; });
    }
    // The row places its children during a frame, so their positions mean nothing before it.
    Frame();
    for (SceneObject* button : buttons_) places_.push_back(button->worldPosition());
    light_->fadeIn = light_->fadeOut = 0;
    light_->color = {0, 0, 0, 0.8f};
  }
  void ExpectAllBack(std::string_view how) {
    Frame();
    // The order counts as well as the membership, because the row lays its children out by it. The
    // sizes and scales would show a button that came back altered by its stay elsewhere.
    ASSERT_EQ(row_->children(), std::vector<SceneObject*>(buttons_, buttons_ + 4)) << how;
    for (int i = 0; i < 4; ++i) {
      EXPECT_EQ(buttons_[i]->worldPosition(), places_[i]) << how;
      EXPECT_EQ(buttons_[i]->scale(), (Vec2{0.9f, 0.9f})) << how;
      EXPECT_EQ(buttons_[i]->size(), (Vec2{200, 200})) << how;
    }
    EXPECT_FALSE(Scenes::FindObject("Lifted") || Scenes::FindObject("Spotlight")) << how;
  }

  // These initializers can use Make because the constructor of UiTest has already set up the world
  // and the root.
  SceneObject* row_ = Make("Row", {0, 800, 1080, 300});
  SceneObject* buttons_[4];
  std::vector<Vec2> places_;
  int clicks_ = 0;
  Spotlight* light_ = Make("Light", {})->Add<Spotlight>();
};

TEST_F(SpotlightTest, LiftedObjectsStandBrightAndAnswer) {
  light_->Lift(buttons_[1]);
  // A second lift of the same object changes nothing: the single PutBack below undoes both.
  light_->Lift(buttons_[1]);
  Frames(2);
  EXPECT_EQ(buttons_[1]->worldPosition(), places_[1]);
  EXPECT_EQ(buttons_[2]->worldPosition(), places_[2]) << "the row keeps the place";
  EXPECT_GT(PixelAt(places_[1]).g, 250);
  // White under black of 0.8 opacity keeps a fifth of its brightness: 255 * 0.2 = 51.
  EXPECT_NEAR(PixelAt(places_[2]).g, 51, 3);
  Tap(places_[1]);
  EXPECT_EQ(clicks_, 1);
  Tap(places_[2]);
  EXPECT_EQ(clicks_, 1);
  Frames(10);
  light_->PutBack(buttons_[1]);
  Frames(2);
  ExpectAllBack("put back");
  Tap(places_[2]);
  EXPECT_EQ(clicks_, 2);
}

TEST_F(SpotlightTest, AllComeBackWhateverEndsIt) {
  struct Case {
    const char* how;
    void (*end)(Spotlight*);
  };
  for (const Case& c : {Case{"closed", [](Spotlight* s) { s->Close(); }},
                        Case{"off", [](Spotlight* s) { s->SetEnabled(false); }},
                        Case{"deactivated", [](Spotlight* s) { s->object()->SetActive(false); }},
                        Case{"destroyed", [](Spotlight* s) { s->object()->Destroy(); }},
                        Case{"removed", [](Spotlight* s) { SceneObject::Destroy(s); }}}) {
    auto* light = Make("Light", {})->Add<Spotlight>();
    light->fadeOut = 0;
    // Lifted out of order, so buttons put back simply in the order of lifting would end up in the
    // wrong places.
    for (const int i : {3, 0, 2}) light->Lift(buttons_[i]);
    Frame();
    row_->SetWorldPosition(row_->worldPosition());
    c.end(light);
    Frame();
    ExpectAllBack(c.how);
  }
}

TEST_F(SpotlightTest, TheNextOneTakesOver) {
  light_->fadeOut = 0.2f;
  light_->Lift(buttons_[0]);
  light_->Close();
  Frame();
  EXPECT_TRUE(light_->Lifts(buttons_[0])) << "until the screen is bright";
  light_->Lift(buttons_[1]);
  // A new lift doesn't wait for the fade of the old one: what was on its way back goes home at
  // once.
  EXPECT_FALSE(light_->Lifts(buttons_[0]));
  light_->Close();
  light_->Lift(buttons_[1]);
  // 20 frames are a third of a second, longer than the fade of 0.2, so a close that was still
  // pending would have let the button go by now.
  Frames(20);
  EXPECT_TRUE(light_->Lifts(buttons_[1])) << "wanted again while the screen brightened";
  auto* other = Make("Other", {})->Add<Spotlight>();
  other->fadeOut = 0;
  other->Lift(buttons_[1]);
  // An object belongs to one spotlight at a time, and the latest to lift it wins.
  EXPECT_FALSE(light_->Lifts(buttons_[1]));
  Frames(20);
  other->Close();
  Frame();
  ExpectAllBack("both closed");
}

TEST_F(SpotlightTest, LiftedObjectsShareTheFateOfTheirHome) {
  light_->Lift(buttons_[0]);
  light_->Lift(buttons_[1]);
  row_->SetActive(false);
  Frame();
  EXPECT_FALSE(buttons_[0]->activeInTree());
  row_->SetActive(true);
  Frame();
  EXPECT_TRUE(buttons_[0]->activeInTree());
  // A Ref turns false when its object is destroyed, so it can be asked about later, where the
  // plain pointers in buttons_ can't.
  Ref<SceneObject> gone = buttons_[0], rest = buttons_[1];
  gone->Destroy();
  Frame();
  EXPECT_EQ(row_->children().size(), 3u) << "and its placeholder with it";
  row_->Destroy();
  Frames(2);
  EXPECT_FALSE(rest);
  EXPECT_FALSE(light_->open());
}

TEST_F(SpotlightTest, SceneChangesLeaveNothing) {
  Scenes::Register("SpotlightTest", [] { SceneObject::Make("New"); });
  // The spotlight outlives the change of scene, but the lifted button must still go with the scene
  // it came from.
  light_->object()->Survive();
  light_->Lift(buttons_[0]);
  Scenes::Load("SpotlightTest");
  Frames(10);
  ASSERT_EQ(Scenes::active()->name(), "SpotlightTest");
  EXPECT_FALSE(Scenes::FindObject("Button") || Scenes::FindObject("Lifted"));
  EXPECT_FALSE(light_->open());
}

}  // namespace
