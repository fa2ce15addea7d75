/*
 * Checks which objects hear of presses, clicks, drags, hovering and the wheel, in what order, and
 * what polled input and key takers report. Small components, the ears, are added to pads on a
 * board; each writes the name of its object and the event into one shared string, which Take
 * returns and empties. A test therefore acts with Press, MoveTo, Lift or Tap and then compares a
 * single line that shows both receivers and order. What is not taken remains in the string and
 * turns up in the next comparison.
 */
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/touch/Pointer.h"
#include "tests/engine/ui/TouchTest.h"

namespace {

// Shared by all ears, so that the order between different objects can be seen; SetUp empties it
// before each test.
std::string calls;

class Ear : public Component {
 public:
  void Hear(std::string_view what) {
    calls += (calls.empty() ? "" : " ") + name() + "." + std::string(what);
    // The action is taken out of the member before it runs, so it runs once, and it stays alive
    // even if it destroys this ear. Nothing of the ear may be touched after it.
    if (then) std::exchange(then, nullptr)();
  }
  Action then;  // once
};
struct PressEar : Ear, PressHandler {
  void OnPointerDown(const Pointer&) override { Hear("down"); }
  void OnPointerUp(const Pointer&) override { Hear("up"); }
};
struct ClickEar : Ear, ClickHandler {
  void OnPointerClick(const Pointer&) override { Hear("click"); }
};
struct DragEar : Ear, DragHandler {
  bool WantsDrag(const Pointer&) const override { return wants; }
  void OnDragBegin(const Pointer&) override { Hear("begin"); }
  void OnDrag(const Pointer&) override { Hear("drag"); }
  void OnDragEnd(const Pointer&) override { Hear("end"); }
  bool wants = true;
};
struct HoverEar : Ear, HoverHandler {
  void OnPointerEnter(const Pointer&) override { Hear("enter"); }
  void OnPointerExit(const Pointer&) override { Hear("exit"); }
};
struct WheelEar : Ear, ScrollHandler {
  bool OnPointerScroll(const Pointer& pointer) override {
    // Uses up only a positive scroll; for others it returns false and the event goes on to the
    // next handler above.
    return Hear("scroll"), pointer.scroll.y > 0;
  }
};

class PointerTest : public TouchTest {
 protected:
  void SetUp() override { calls.clear(); }
  std::string Take() { return std::exchange(calls, {}); }

  // Two pads side by side on a board, with free ground below.
  SceneObject* board_ = Pad("Board", {0, 0, 1080, 1000});
  // The pads name the board as their parent, so it has to be declared before them.
  SceneObject* a_ = Pad("A", {100, 500, 300, 300}, board_);
  SceneObject* b_ = Pad("B", {600, 500, 300, 300}, board_);
  const Vec2 onA_{250, 650}, onB_{750, 650}, onBoard_{500, 200}, outside_{500, 1500};
};

TEST_F(PointerTest, TapAndDragComeInOrder) {
  a_->Add<PressEar>();
  a_->Add<ClickEar>();
  a_->Add<DragEar>();
  Tap(onA_);
  EXPECT_EQ(Take(), "A.down A.up A.click");
  Press(onA_);
  MoveTo(onA_ + Vec2{60, 0});
  MoveTo(onA_ + Vec2{80, 0});
  // Still on A, which reaches from 100 to 400, so the click comes although there was a drag.
  Lift(onA_ + Vec2{80, 0});
  EXPECT_EQ(Take(), "A.down A.begin A.drag A.drag A.up A.click A.end");
  Press(onA_);
  MoveTo(onB_);
  Lift(onB_);
  EXPECT_EQ(Take(), "A.down A.begin A.drag A.up A.end") << "released elsewhere: no click";
}

// Down and click look for their receivers separately, going up from the object that was hit. So a
// tap on A can press the board and still click A.
TEST_F(PointerTest, EachEventGoesToTheNearestObjectThatHandlesIt) {
  board_->Add<PressEar>();
  board_->Add<ClickEar>();
  a_->Add<ClickEar>();
  b_->Add<PressEar>();
  Tap(onA_);
  EXPECT_EQ(Take(), "Board.down Board.up A.click");
  Tap(onB_);
  EXPECT_EQ(Take(), "B.down B.up Board.click");
  Tap(outside_);
  EXPECT_EQ(Take(), "");
  // With its image out of the way the pointer meets the board behind it, and the ear on B hears
  // nothing.
  b_->Get<Image>()->SetTouch(false);
  Tap(onB_);
  EXPECT_EQ(Take(), "Board.down Board.up Board.click");
}

TEST_F(PointerTest, WhatIsShrunkToNothingTakesNoTap) {
  a_->Add<ClickEar>();
  b_->Add<ClickEar>();
  // A scale of zero in one direction is enough to leave no area to hit.
  for (const Vec2 scale : {Vec2{0, 0}, Vec2{1, 0}}) {
    b_->SetScale(scale);
    Tap(onA_);
    Tap(onB_);
    EXPECT_EQ(Take(), "A.click");
  }
  board_->SetScale(0);
  Tap(onA_);
  EXPECT_EQ(Take(), "");
}

// Taps are judged by the picture that was last shown, not by the tree as it is now.
TEST_F(PointerTest, WhatThePlayerCouldNotSeeYetTakesNoTap) {
  TextureLoader::SetStreaming(true);
  Put<Shape>({0, 0, 10, 10});
  a_->Add<ClickEar>();
  b_->Add<ClickEar>();
  Frames(2);
  bool busy = true;  // so that the last picture stays
  World::tweens.Add([&busy] {
    if (busy) Scenes::built();
  });
  // Lies exactly over B, but no picture with it has been shown yet, so neither of the two may get
  // the tap.
  SceneObject* const late = Pad("Late", {600, 500, 300, 300}, board_);
  late->Add<ClickEar>();
  late->Add<DragEar>();
  Frames(60);
  Tap(onB_);
  Swipe(onB_, onBoard_);
  EXPECT_EQ(Take(), "") << "not even what lies behind it, as that may be no more";
  Tap(onA_);
  EXPECT_EQ(Take(), "A.click") << "and he does see this one";

  busy = false;
  Frames(2);
  Tap(onB_);
  EXPECT_EQ(Take(), "Late.click");
  // The setting is static and would outlast this test.
  TextureLoader::SetStreaming(false);
}

// The pressed object is let go before the drag begins on the board, and it gets no click even
// though the pointer is still over it.
TEST_F(PointerTest, DragTakesThePressFromAnotherObject) {
  board_->Add<DragEar>();
  a_->Add<PressEar>();
  a_->Add<ClickEar>();
  Swipe(onA_, onA_ + Vec2{0, 60}, 1);
  EXPECT_EQ(Take(), "A.down A.up Board.begin Board.drag Board.end");
}

// WantsDrag is a preference: if no handler on the way up wants the drag, the nearest one gets it
// all the same.
TEST_F(PointerTest, DragGoesToTheNearestThatWantsIt) {
  auto* nearest = a_->Add<DragEar>();
  auto* above = board_->Add<DragEar>();
  nearest->wants = false;
  Swipe(onA_, onB_, 1);
  EXPECT_EQ(Take(), "Board.begin Board.drag Board.end");
  above->wants = false;
  Swipe(onA_, onB_, 1);
  EXPECT_EQ(Take(), "A.begin A.drag A.end");
}

TEST_F(PointerTest, OthersAreEnteredDuringADrag) {
  board_->Add<HoverEar>();
  a_->Add<DragEar>();
  a_->Add<HoverEar>();
  b_->Add<HoverEar>();
  Press(onA_);
  EXPECT_EQ(Take(), "A.enter Board.enter");
  // Board is not left, because B is its child too; entering goes by what is under the pointer,
  // while the drag stays with A.
  MoveTo(onB_);
  EXPECT_EQ(Take(), "A.exit B.enter A.begin A.drag");
  // A lifted finger is nowhere any more, so everything it had entered is left.
  Lift(onB_);
  EXPECT_EQ(Take(), "A.end B.exit Board.exit");
}

TEST_F(PointerTest, OnlyTheMouseEntersWithoutAPress) {
  a_->Add<HoverEar>();
  MoveTo(onA_);
  EXPECT_EQ(Take(), "");
  MoveTo(onA_, RawInput::kMouse);
  MoveTo(onB_, RawInput::kMouse);
  EXPECT_EQ(Take(), "A.enter A.exit");
}

TEST_F(PointerTest, FingersDoNotDisturbOneAnother) {
  for (SceneObject* pad : {a_, b_}) {
    pad->Add<PressEar>();
    pad->Add<ClickEar>();
  }
  Press(onA_, 1);
  Press(onB_, 2);
  Lift(onA_, 1);
  Lift(onB_, 2);
  EXPECT_EQ(Take(), "A.down B.down A.up A.click B.up B.click");
  // From here on a second finger counts for nothing: it presses no pad, its lifting is no release,
  // and the polled position stays with the first.
  Input::SetSeveralFingers(false);
  Press(onA_, 1);
  Press(onB_, 2);
  Lift(onB_, 2);
  EXPECT_FALSE(Input::released());
  EXPECT_NEAR(Input::position().DistanceTo(onA_), 0, 0.1f);
  Lift(onA_, 1);
  EXPECT_EQ(Take(), "A.down A.up A.click");
}

// A handler may remove its own object in the middle of an event. After that the pad must hear
// nothing more, not even the up or end that would belong to what it has heard.
TEST_F(PointerTest, ObjectsMayVanishMeanwhile) {
  struct Case {
    const char* what;
    void (*end)(SceneObject*);
  };
  for (const Case& c : {Case{"destroyed", [](SceneObject* o) { o->Destroy(); }},
                        Case{"destroyed now", [](SceneObject* o) { o->DestroyNow(); }},
                        Case{"switched off", [](SceneObject* o) { o->SetActive(false); }}}) {
    for (const bool inDrag : {false, true}) {
      SceneObject* pad = Pad("Pad", {100, 100, 300, 300}, board_);
      auto* press = pad->Add<PressEar>();
      pad->Add<ClickEar>();
      auto* drag = pad->Add<DragEar>();
      Ear* last = inDrag ? static_cast<Ear*>(drag) : press;
      // Runs inside the handler during the Swipe below, while the pad and the case are still in
      // scope.
      last->then = Action([&] { c.end(pad); });
      Swipe({200, 200}, {300, 200}, 2);
      EXPECT_EQ(Take(), inDrag ? "Pad.down Pad.begin" : "Pad.down") << c.what;
      Tap({200, 200});
      EXPECT_EQ(Take(), "");
    }
  }
}

// Both ears sit on the same object; the exception of the first is logged and the second is called
// nevertheless.
TEST_F(PointerTest, AFailingHandlerEndsOnlyItself) {
  LogCapture log;
  a_->Add<ClickEar>()->then = Action([] { throw std::runtime_error("broken"); });
  a_->Add<ClickEar>();
  Tap(onA_);
  EXPECT_EQ(Take(), "A.click A.click");
  EXPECT_TRUE(log.Has("broken"));
}

// The threshold is 10 pixels at a density of 160 and grows in proportion, so 480 gives 30, but it
// does not fall below 10 for 90. Each density is tried half a pixel below and half a pixel above.
TEST_F(PointerTest, TheThresholdGrowsWithTheDensityOfTheScreen) {
  a_->Add<DragEar>();
  // Swipe takes units of the design, so one pixel of the screen is converted first.
  const float pixel = 1 / Screen::fit().scale;
  for (const auto& [density, pixels] : {std::pair{90.f, 10.f}, {160.f, 10.f}, {480.f, 30.f}}) {
    Input::SetDensity(density);
    Swipe(onA_, onA_ + Vec2{(pixels - 0.5f) * pixel, 0}, 1);
    EXPECT_EQ(Take(), "") << density;
    Swipe(onA_, onA_ + Vec2{(pixels + 0.5f) * pixel, 0}, 1);
    EXPECT_EQ(Take(), "A.begin A.drag A.end") << density;
  }
}

TEST_F(PointerTest, AWheelGoesOnUntilSomebodyUsesIt) {
  a_->Add<WheelEar>();
  board_->Add<WheelEar>();
  Wheel(onA_, 1);
  EXPECT_EQ(Take(), "A.scroll");
  Wheel(onA_, -1);
  EXPECT_EQ(Take(), "A.scroll Board.scroll");
}

// ---- Input ----

TEST_F(PointerTest, InputIsOffAsLongAsSomebodyWantsItSo) {
  a_->Add<PressEar>();
  a_->Add<ClickEar>();
  a_->Add<DragEar>();
  SceneObject *one = Make("One", {}), *other = Make("Other", {});
  Press(onA_);
  MoveTo(onB_);
  Take();
  Input::SwitchOff(one);
  // Input is held off by owners and not by a count: one SwitchOn undoes both calls for the same
  // owner.
  Input::SwitchOff(one);
  Input::SwitchOff(other);
  Frame();
  EXPECT_EQ(Take(), "A.up A.end") << "what was held is let go";
  MoveTo(onA_);
  Lift(onA_);
  Tap(onA_);
  Key("A");
  EXPECT_FALSE(Input::KeyPressed("A"));
  Input::SwitchOn(one);
  Tap(onA_);
  EXPECT_FALSE(Input::on());
  EXPECT_EQ(Take(), "");
  // An owner that is destroyed no longer keeps input off.
  other->Destroy();
  Tap(onA_);
  EXPECT_EQ(Take(), "A.down A.up A.click");
}

// Pressed, released, keys and typed text last until the next frame, whereas pointerDown holds as
// long as the finger is there.
TEST_F(PointerTest, PolledInputHoldsForOneFrame) {
  Press(onA_);
  EXPECT_TRUE(Input::pressed() && Input::pointerDown() && !Input::released());
  EXPECT_NEAR(Input::position().DistanceTo(onA_), 0, 0.1f);
  Frame();
  EXPECT_TRUE(!Input::pressed() && Input::pointerDown());
  Lift(onA_);
  EXPECT_TRUE(Input::released() && !Input::pointerDown());
  // The Escape key is reported under the name Back.
  Key("Escape");
  EXPECT_TRUE(Input::KeyPressed("Back"));
  Type("é");
  EXPECT_EQ(Input::typed(), "é");
  EXPECT_FALSE(Input::KeyPressed("Back"));
}

// The taker that asked last hears a key first. Returning true ends the round; a key that nobody
// takes can still be polled.
TEST_F(PointerTest, KeysGoToWhoAskedLast) {
  std::string heard;
  // The returned lambda keeps only views, which is enough here because the names are literals.
  const auto taker = [&heard](std::string_view name, std::string_view wants) {
    return [&heard, name, wants](const KeyPress& press) {
      heard += name;
      return press.key == wants;
    };
  };
  Input::TakeKeys(a_, {a_, taker("a", "Back")});
  Input::TakeKeys(b_, {b_, taker("b", "Return")});
  const auto press = [&](std::string_view key) { return Key(key), std::exchange(heard, {}); };
  EXPECT_EQ(press("Return"), "b");
  EXPECT_EQ(press("Back"), "ba");
  EXPECT_FALSE(Input::KeyPressed("Back")) << "somebody took it";
  EXPECT_EQ(press("Left"), "ba");
  EXPECT_TRUE(Input::KeyPressed("Left"));
  b_->Destroy();
  EXPECT_EQ(press("Return"), "a");
  Input::LeaveKeys(a_);
  EXPECT_EQ(press("Return"), "");
}

}  // namespace
