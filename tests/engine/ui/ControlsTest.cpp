/*
 * Touches buttons, toggles and sliders with a simulated finger and checks what they report and how
 * they look. The tests lay controls out by rectangle, then press, move and lift at points worked
 * out from those rectangles, running frames in between where time matters. Several are about when
 * a button must refuse a tap, which depends on where and when the finger last tapped and on how
 * long the button has been there. Their helpers play a scene more than once, so they end by
 * destroying the button and running sixty frames, which lets the earlier taps be forgotten.
 */
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "tests/engine/ui/TouchTest.h"

namespace {

class ControlsTest : public TouchTest {
 protected:
  template <class T>
  T* Control(std::string_view name, Rect place) {
    return Pad(name, place)->template Add<T>();
  }
  const Vec2 inside_{500, 500}, outside_{500, 1500};
};

TEST_F(ControlsTest, AButtonCountsClicksOnly) {
  auto* button = Control<Button>("Button", {400, 400, 200, 200});
  int clicks = 0;
  button->clicked.Add(button, [&] { ++clicks; });
  Tap(inside_);
  EXPECT_EQ(clicks, 1);
  Press(inside_);
  MoveTo(outside_);
  Lift(outside_);
  EXPECT_EQ(clicks, 1);
  Press(outside_);
  Lift(inside_);
  EXPECT_EQ(clicks, 1);

  // At its very edge, from which it shrinks.
  Press({402, 500});
  // At 0.94 of its size the button's left edge is drawn at about 406, so the finger at 402 no
  // longer touches the picture, yet the tap must count.
  Frames(8);
  Lift({402, 500});
  EXPECT_EQ(clicks, 2);
  Press(inside_);
  Pad("Cover", {0, 0, 1080, 1920});
  Lift(inside_);
  EXPECT_EQ(clicks, 2) << "something came between";
}

// As when a window comes under a finger that taps on.
TEST_F(ControlsTest, ACostlyButtonTakesOnlyTapsThatAreMeantForIt) {
  // Taps once while only the card is there, then brings the price button over the whole screen and
  // goes on tapping at `place`. Returns how many of those five taps bought.
  const auto comesWhileTapping = [this](int framesBetween, Vec2 place) {
    Control<Button>("Card", {400, 400, 200, 200});
    auto* const buys = Control<Button>("Buy", {0, 0, 1080, 1920});
    buys->costly = true;
    buys->object()->SetActive(false);
    int bought = 0;
    buys->clicked.Add(buys, [&] { ++bought; });
    Tap(inside_);
    buys->object()->SetActive(true);
    for (int taps = 0; taps < 5; ++taps) Frames(framesBetween), Tap(place);
    buys->object()->Destroy();
    Frames(60);
    return bought;
  };
  // Each refused tap keeps the button waiting, so five quick ones buy nothing.
  EXPECT_EQ(comesWhileTapping(6, inside_), 0);
  // Some 42 units away still counts as the same place, and 24 frames are too short a rest.
  EXPECT_EQ(comesWhileTapping(24, inside_ + Vec2{30, -30}), 0);
  EXPECT_EQ(comesWhileTapping(40, inside_), 5) << "he has looked";
  EXPECT_EQ(comesWhileTapping(6, outside_), 5) << "he has gone there for it";
}

TEST_F(ControlsTest, AButtonWithAPauseTakesNoDoubleTap) {
  auto* const buys = Control<Button>("Buy", {400, 400, 200, 200});
  buys->pause = 0.5;
  int bought = 0;
  buys->clicked.Add(buys, [&] { ++bought; });
  for (int taps = 0; taps < 9; ++taps) Tap(inside_), Frames(10);
  // If refused taps started the pause over, this steady tapping would count only once.
  EXPECT_EQ(bought, 3) << "a tap that it did not take is no reason to wait longer";
}

TEST_F(ControlsTest, AButtonThatComesUnderATappingFingerWaitsUntilItCanBeSeen) {
  const auto taken = [this](int framesUntilItComes, int framesBetween, int taps) {
    auto* const card = Control<Button>("Card", {400, 400, 200, 200});
    auto* const next = Control<Button>("Next", {400, 400, 200, 200});
    next->object()->SetActive(false);
    int clicks = 0;
    next->clicked.Add(next, [&] { ++clicks; });
    Tap(inside_);
    Frames(framesUntilItComes);
    card->object()->Destroy();
    next->object()->SetActive(true);
    while (taps-- > 0) Frames(framesBetween), Tap(inside_);
    next->object()->Destroy();
    Frames(60);
    return clicks;
  };
  EXPECT_EQ(taken(1, 1, 1), 0);
  // The wait runs from the button's coming, not from the last tap: that tap is about 40 frames
  // back, but the button has been there for 25 only.
  EXPECT_EQ(taken(15, 25, 1), 0);
  // Of taps about 18, 36 and 54 frames after its coming, only the first is too early.
  EXPECT_EQ(taken(1, 18, 3), 2) << "unlike a price, it waits no longer than that";
  EXPECT_EQ(taken(1, 35, 1), 1);
  EXPECT_EQ(taken(35, 1, 1), 1) << "nobody was tapping any more";
}

// It comes late, and he taps again because he has seen nothing yet.
TEST_F(ControlsTest, SoItDoesWhereFramesAreLong) {
  for (const double frame : {0.2, 0.25}) {
    const auto tap = [&] {
      Feed(RawInput::kDown, inside_);
      Feed(RawInput::kUp, inside_);
      Frame(frame);
    };
    auto* const card = Control<Button>("Card", {400, 400, 200, 200});
    tap();
    Frame(frame);
    Frame(frame);
    card->object()->Destroy();
    // The first tap is three frames back, 0.6 or 0.75 s, and the finger still counts as tapping.
    auto* const next = Control<Button>("Next", {400, 400, 200, 200});
    int clicks = 0;
    next->clicked.Add(next, [&] { ++clicks; });
    Frame(frame);
    tap();
    EXPECT_EQ(clicks, 0) << frame;
    next->object()->Destroy();
    Frames(60);
  }
}

TEST_F(ControlsTest, AButtonBehindALeavingWindowAnswersAsSoonAsThatIsGone) {
  const auto taken = [this](float alpha) {
    auto* const play = Control<Button>("Play", {400, 400, 200, 200});
    int clicks = 0;
    play->clicked.Add(play, [&] { ++clicks; });
    SceneObject* const window = Pad("Window", {0, 0, 1080, 1920});
    window->Add<FadeGroup>()->SetAlpha(alpha);
    Tap(inside_);
    Frames(6);
    EXPECT_EQ(clicks, 0);
    window->Destroy();
    Frames(6);
    Tap(inside_);
    play->object()->Destroy();
    Frames(60);
    return clicks;
  };
  EXPECT_EQ(taken(0.5f), 1) << "he has seen it through the window";
  EXPECT_EQ(taken(1), 0) << "that tap was for the window";
}

TEST_F(ControlsTest, KeysThatWereThereTakeTheQuickestTaps) {
  std::string typed;
  for (const char letter : {'a', 'b'}) {
    auto* const key = Control<Button>("Key", {400 + 80.f * (letter - 'a'), 400, 80, 200});
    key->clicked.Add(key, [&typed, letter, key] {
      typed += letter;
      if (letter == 'a') key->object()->SetActive(false);  // used up
    });
  }
  Tap({470, 500});
  // This key is 20 units from where the finger just hit the other one, but it was there all along,
  // so it need not wait.
  Tap({490, 500});
  Tap({490, 500});
  EXPECT_EQ(typed, "abb");
}

TEST_F(ControlsTest, AButtonGivesWayWithinTheFrame) {
  auto* button = Control<Button>("Button", {400, 400, 200, 200});
  SceneObject* object = button->object();
  object->SetScale(2);
  Press(inside_);
  EXPECT_LT(object->scale().x, 2);
  Frames(8);
  EXPECT_FLOAT_EQ(object->scale().x, 2 * 0.94f);
  Lift(inside_);
  // Pressed before it is back at 2. The scale to return to must stay that 2, not the size it has
  // at this moment.
  Press(inside_);
  Lift(inside_);
  Frames(8);
  EXPECT_FLOAT_EQ(object->scale().x, 2) << "pressed again on its way back";
  Press(inside_);
  object->SetActive(false);
  EXPECT_FLOAT_EQ(object->scale().x, 2);
}

TEST_F(ControlsTest, AButtonMovedByOthersKeepsItsScale) {
  auto* button = Control<Button>("Button", {400, 400, 200, 200});
  button->object()->SetScale(0.5f);
  // The tween is still growing the button when the tap comes, so putting back a scale noted at the
  // press would spoil the end value.
  Tween::Scale(button->object(), 1, 0.2f);
  Frames(3);
  Tap(inside_);
  Frames(20);
  EXPECT_FLOAT_EQ(button->object()->scale().x, 1);
}

struct OtherHandler : Component, ClickHandler {
  void OnPointerClick(const Pointer&) override { ++clicks; }
  int clicks = 0;
};

TEST_F(ControlsTest, AButtonThatIsOffLeavesClicksToOthers) {
  auto* button = Control<Button>("Button", {400, 400, 200, 200});
  auto* other = button->object()->Add<OtherHandler>();
  auto* behind = root_->Add<OtherHandler>();
  int clicks = 0;
  button->clicked.Add(button, [&] { ++clicks; });
  auto* image = button->Get<Image>();
  image->SetColor({1, 0.5f, 0, 1});

  button->SetInteractable(false);
  EXPECT_EQ(image->color(), (Color{1, 0.5f, 0, 0.5f}));
  Press(inside_);
  EXPECT_FLOAT_EQ(button->object()->scale().x, 1);
  Lift(inside_);
  // The copy is made while the colour is dimmed; it must still find its way back to full alpha,
  // not take 0.5 for its own.
  SceneObject::Copy(button->object(), root_)->Get<Button>()->SetInteractable(true);
  EXPECT_EQ(root_->children().back()->Get<Image>()->color(), (Color{1, 0.5f, 0, 1}));
  // Else the copy would lie over the button and take the taps below.
  root_->children().back()->Destroy();
  button->SetInteractable(true);
  EXPECT_EQ(image->color(), (Color{1, 0.5f, 0, 1}));

  auto* group = root_->Add<FadeGroup>();
  group->SetTakesInput(false);
  Tap(inside_);
  EXPECT_EQ(clicks, 0);
  // One click from the press above while the button was off, one from the tap while the group took
  // no input. The button's object handles both, so nothing reaches the root behind it.
  EXPECT_EQ(other->clicks, 2);
  EXPECT_EQ(behind->clicks, 0);
  group->SetTakesInput(true);
  Tap(inside_);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, AToggleShowsAndTellsItsState) {
  auto* toggle = Control<Toggle>("Toggle", {400, 400, 200, 200});
  // The knob's middle is at 550, 50 to the right of the toggle's, and that is its place when on;
  // off is the mirror place, -50.
  toggle->knob = Make("Knob", {530, 480, 40, 40}, toggle->object());
  toggle->onLook = Make("On", {}, toggle->object());
  toggle->offLook = Make("Off", {}, toggle->object());
  std::string told;
  toggle->changed.Add(toggle, [&](bool on) { told += on ? "on " : "off "; });
  const auto look = [&] {
    Frames(12);
    return std::tuple(toggle->knob->anchored().x, toggle->onLook->active(),
                      toggle->offLook->active());
  };
  toggle->SetOnQuietly(true);
  EXPECT_EQ(look(), std::tuple(50, true, false));
  EXPECT_EQ(told, "");
  Tap(inside_);
  EXPECT_EQ(look(), std::tuple(-50, false, true));
  toggle->SetOn(false);
  toggle->SetOn(true);
  EXPECT_EQ(told, "off on ");
}

TEST_F(ControlsTest, OneOfAGroupIsOn) {
  Toggle* choices[3];
  std::string told;
  for (int i = 0; i < 3; ++i) {
    choices[i] = Control<Toggle>("Choice", {float(i) * 300, 400, 200, 200});
    choices[i]->group = root_;
    choices[i]->changed.Add(root_, [&told, i](bool on) { told += ToText(i) + (on ? "+" : "-"); });
  }
  auto* alone = Control<Toggle>("Alone", {0, 0, 100, 100});
  alone->SetOn(true);
  for (const float x : {100, 400, 400, 700}) Tap({x, 500});
  // The second tap at 400 changes nothing, as one of the group has to stay on. The choice that
  // goes off tells so before the new one does.
  EXPECT_EQ(told, "0+0-1+1-2+");
  choices[0]->SetOnQuietly(true);
  EXPECT_FALSE(choices[2]->on());
  EXPECT_EQ(told, "0+0-1+1-2+");
  EXPECT_TRUE(alone->on());
}

TEST_F(ControlsTest, ASliderFollowsTheFinger) {
  auto* slider = Control<Slider>("Slider", {200, 400, 400, 100});
  slider->handle = Make("Handle", {350, 400, 50, 100}, slider->object());
  slider->handle->SetAnchored({0, 0});
  slider->fill = Make("Fill", {200, 440, 100, 20}, slider->object());
  slider->SetRange(10, 20);
  std::vector<float> told;
  slider->changed.Add(slider, [&](float value) { told.push_back(value); });

  Press({300, 450});
  // 300 is a quarter of the way from 200 to 600, so 10 + 10 / 4.
  EXPECT_NEAR(slider->value(), 12.5f, 0.01f);
  EXPECT_NEAR(slider->handle->worldPosition().x, 300, 0.5f);
  EXPECT_FLOAT_EQ(slider->fill->anchorMax().x, slider->handle->anchorMax().x);
  MoveTo({400, 450});
  MoveTo({900, 1500});
  Lift({900, 1500});
  EXPECT_FLOAT_EQ(slider->value(), 20);
  EXPECT_EQ(told.size(), 3u);

  slider->whole = true;
  Tap({300, 450});
  EXPECT_FLOAT_EQ(slider->value(), 13);
  slider->SetInteractable(false);
  Tap({500, 450});
  EXPECT_FLOAT_EQ(slider->value(), 13);
  // With both ends at 5 the old 13 has to come down, even on a slider that is off.
  slider->SetRange(5, 5);
  EXPECT_FLOAT_EQ(slider->value(), 5);
}

}  // namespace
