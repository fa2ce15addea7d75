/*
 * Gives tests fingers, a wheel and a keyboard by feeding raw input, with places converted from
 * design units to window coordinates. Feed only queues an event, while the helpers built on it
 * also run a frame, so that each event is handled before the next. A test that wants several
 * events in one frame calls Feed itself.
 */
#pragma once
// For tests of what can be touched: fingers that go through the same door as the player's.

#include "engine/ui/graphics/Image.h"
#include "engine/ui/touch/Input.h"
#include "tests/engine/ui/UiTest.h"

class TouchTest : public UiTest {
 protected:
  void Feed(RawInput::Kind kind, Vec2 place, int finger = 1) {
    Input::Feed({.kind = kind, .finger = finger, .at = Input::ToWindow(place)});
  }
  void Press(Vec2 place, int finger = 1) { Feed(RawInput::kDown, place, finger), Frame(); }
  void MoveTo(Vec2 place, int finger = 1) { Feed(RawInput::kMove, place, finger), Frame(); }
  void Lift(Vec2 place, int finger = 1) { Feed(RawInput::kUp, place, finger), Frame(); }
  void Tap(Vec2 place) { Press(place), Lift(place); }
  // In even steps, one a frame.
  void Swipe(Vec2 from, Vec2 to, int steps = 6) {
    Press(from);
    // Starts at 1 because the press already stands at from; the last move reaches to exactly, so
    // the lift adds no movement.
    for (int i = 1; i <= steps; ++i) MoveTo(Lerp(from, to, float(i) / float(steps)));
    Lift(to);
  }
  void Wheel(Vec2 place, float notches) {
    Input::Feed({.kind = RawInput::kWheel, .at = Input::ToWindow(place), .wheel = {0, notches}});
    Frame();
  }
  void Key(std::string_view key, bool command = false, bool selecting = false) {
    Input::Feed({.kind = RawInput::kKey,
                 .key = {.key = std::string(key), .command = command, .selecting = selecting}});
    Frame();
  }
  void Type(std::string_view text) {
    Input::Feed({.kind = RawInput::kText, .key = {.text = std::string(text)}});
    Frame();
  }

  // Something that a pointer can hit.
  SceneObject* Pad(std::string_view name, Rect place, SceneObject* parent = nullptr) {
    SceneObject* pad = Make(name, place, parent);
    // The image is what makes the object something to hit.
    pad->Add<Image>();
    return pad;
  }
};
