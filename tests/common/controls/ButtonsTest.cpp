/*
 * Presses, lifts and switches off buttons by simulated touch, then checks colours, offsets, sounds
 * and the speed of time. Colours change over several frames, so the tests let about ten pass
 * before they compare, while offsets and time react within the press itself. A recurring demand is
 * that each button finds its original look again, exactly and not just nearly. The click counter
 * is shared by the whole program and has to be set to zero before use.
 */
#include "common/controls/GradientButton.h"
#include "common/controls/MultiGraphicButton.h"
#include "common/controls/MyButton.h"
#include "common/controls/UIButtonEventSpeedUpTIme.h"
#include "common/controls/UIDragObjectSimple.h"
#include "common/pictures/UIGradient.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"

namespace {
constexpr Rect kPlace{400, 900, 200, 100};
constexpr Vec2 kCentre = kPlace.centre();
constexpr Color kRedTint{1, 0, 0, 1};

int clicksHeard = 0;
// Hooks into the click sounds of all buttons, so clicks can be counted without playing anything.
const Step<> sound(kAllGames, MyButton::ClickSounds(), 0, [] { ++clicksHeard; });

struct Bell : MyButton {
  int rung = 0;
  void OnButtonClick() override {
    // The base class makes the sound, so the override has to call it.
    MyButton::OnButtonClick();
    ++rung;
  }
};
}  // namespace

class ButtonsTest : public GameTest {
 protected:
  // Red, with a part in it that moves and fades.
  MultiGraphicButton* Many() {
    SceneObject* object = Pad("Button", kPlace);
    image_ = object->Get<Image>();
    image_->SetColor(kRedTint);
    part_ = Pad("Part", kPlace, object);
    part_->SetAnchored({3, 4});
    auto* button = object->Add<MultiGraphicButton>();
    // The three lists play different parts: the first is tinted, the second only fades, and the
    // third moves while pressed.
    button->tintGraphics = {image_};
    button->additionalGraphics = {part_->Get<Image>()};
    button->offsetTransforms = {part_};
    return button;
  }

  Image* image_ = nullptr;
  SceneObject* part_ = nullptr;
};

TEST_F(ButtonsTest, ClicksSoundUnlessTheButtonHasItsOwn) {
  SceneObject* object = Pad("Bell", kPlace);
  object->Add<Button>();
  auto* bell = object->Add<Bell>();
  Frame();
  clicksHeard = 0;
  Tap(kCentre);
  // The second tap still reaches OnButtonClick() but no longer makes the common sound.
  bell->useCustomSound = true;
  Tap(kCentre);
  EXPECT_EQ(bell->rung, 2);
  EXPECT_EQ(clicksHeard, 1);
}

TEST_F(ButtonsTest, PressedPartsMoveAndComeBack) {
  MultiGraphicButton* button = Many();
  // The offset is a fraction of the size: 0.05 of a height of 100 is 5 units, which takes the part
  // from 4 to -1.
  button->pressedOffset = {0, -0.05f};
  Frame();
  Press(kCentre);
  EXPECT_EQ(part_->anchored(), (Vec2{3, -1}));
  Frames(10);
  EXPECT_NEAR(image_->color().r, 0.6f, 0.01f);
  Lift(kCentre);
  Frames(10);
  EXPECT_EQ(part_->anchored(), (Vec2{3, 4}));
  EXPECT_EQ(image_->color(), kRedTint);
}

TEST_F(ButtonsTest, SwitchedOffByItsOwnClickItFindsItsColoursAgain) {
  MultiGraphicButton* button = Many();
  // The button is switched off while its pressed colours are still under way. It must not take
  // such an in-between colour for its original one.
  button->clicked.Add(button, [button] { button->SetInteractable(false); });
  Frame();
  Tap(kCentre);
  Frames(10);
  EXPECT_NEAR(image_->color().r, 0.6f, 0.01f);
  EXPECT_NEAR(part_->Get<Image>()->color().a, 0.4f, 0.01f);
  EXPECT_NEAR(part_->Get<Image>()->color().r, 1, 0.01f);  // fades, but has no tint
  button->SetInteractable(true);
  Frames(10);
  EXPECT_EQ(image_->color(), kRedTint);
  EXPECT_EQ(part_->Get<Image>()->color(), Color());
}

TEST_F(ButtonsTest, SwitchedOffItsTargetPalesAsThatOfAnyButton) {
  WriteResource("online.xml", R"(<object name="Online" size="200 100">
      <MultiGraphicButton target="Base" disabledColor="#ffffff33"/>
      <object name="Base" size="200 100"><Image/></object></object>)");
  SceneObject* object = Resources::Make("online", root_);
  Frame();
  const auto base = [object] { return object->Find("Base")->Get<Image>()->color(); };
  object->Get<Button>()->SetInteractable(false);
  Frames(10);
  // The alpha of 33 in hexadecimal is 51 of 255, hence 0.2.
  EXPECT_NEAR(base().a, 0.2f, 0.01f);
  object->Get<Button>()->SetInteractable(true);
  Frames(10);
  EXPECT_EQ(base(), Color());
}

TEST_F(ButtonsTest, AnOverlayTakesThePlaceOfFading) {
  MultiGraphicButton* button = Many();
  Image* overlay = Pad("Overlay", kPlace, button->object())->Get<Image>();
  // Switched off before copying, so the copy is inactive too and can get its overlay settings
  // before it first runs.
  button->object()->SetActive(false);
  auto* covered = SceneObject::Copy(button->object(), root_)->Get<MultiGraphicButton>();
  covered->useOverlay = true;
  covered->overlays = {overlay};
  covered->SetInteractable(false);
  covered->object()->SetActive(true);
  Frame();
  EXPECT_TRUE(overlay->enabled());
  // With an overlay the additional picture keeps its full colour, though the button is disabled.
  EXPECT_EQ(covered->additionalGraphics[0]->color(), Color());
  covered->SetInteractable(true);
  Frame();
  EXPECT_FALSE(overlay->enabled());
}

TEST_F(ButtonsTest, GradientsFollowTheState) {
  auto* button = Pad("Button", kPlace)->Add<GradientButton>();
  auto* image = button->object()->Add<UIGradient>();
  button->targetGradient = image;
  ASSERT_TRUE(FromText("#ff0000 #00ff00 90", button->gradient_pressed));
  Frame();
  Press(kCentre);
  Frames(2);
  EXPECT_GT(image->color1().g, 0.1f);  // on its way from white
  EXPECT_LT(image->color1().g, 0.9f);
  // Angle and colour run in step: when green has dropped to 0.75, a quarter of the 90 degrees is
  // done.
  EXPECT_NEAR(image->angle(), 90 * (1 - image->color1().g), 0.01f);
  Frames(10);
  EXPECT_EQ(image->color1(), kRedTint);
  EXPECT_EQ(image->angle(), 90);
  EXPECT_EQ(ToText(button->gradient_pressed), "#ff0000 #00ff00 90");
  Lift(kCentre);
  Frames(10);
  EXPECT_EQ(image->color1(), Color());
}

TEST_F(ButtonsTest, TimeRunsAsLongAsItIsHeld) {
  // Gives the time scale while the button is held and after it is let go. Only the pause outlasts
  // the touch.
  struct Case {
    TimeEffect effect;
    float held, after;
  };
  for (const Case& c : {Case{TimeEffect::SpeedUp, 8, 1}, Case{TimeEffect::SlowDown, 0.2f, 1},
                        Case{TimeEffect::Pause, 0, 0}}) {
    SceneObject* object = Pad("Time", kPlace);
    object->Add<UIButtonEventSpeedUpTIme>()->timeEffect = c.effect;
    Press(kCentre);
    EXPECT_FLOAT_EQ(Time::scale(), c.held);
    Lift(kCentre);
    Frames(5);
    EXPECT_FLOAT_EQ(Time::scale(), c.after);
    if (c.after == 0) Press(kCentre);  // a paused game goes on at the next press
    EXPECT_FLOAT_EQ(Time::scale(), 1);
    // Gone at once, so that the next case has the place to itself.
    object->DestroyNow();
  }
}

TEST_F(ButtonsTest, ObjectsFollowTheFinger) {
  SceneObject* object = Pad("Handle", kPlace);
  // The component moves whatever m_transform names, here its own object.
  object->Add<UIDragObjectSimple>()->m_transform = object;
  Swipe(kCentre, kCentre + Vec2{120, -60});
  EXPECT_NEAR(object->worldPosition().x, kCentre.x + 120, 0.1f);
  EXPECT_NEAR(object->worldPosition().y, kCentre.y - 60, 0.1f);
}
