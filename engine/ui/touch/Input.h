#pragma once
// Everything the player does with fingers, mouse and keys. The program and the play-by-script
// driver feed raw events in; the next frame begins by handing them out: pointer events to the
// handlers of Pointer.h, keys and typed text to whoever asked for them last.

#include "engine/data/Geometry.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

struct KeyPress {
  std::string key;         // "Return", "Left", "A" as SDL_GetKeyName has it; "Back" of a phone
  std::string text;        // or typed text, without a key
  bool command = false;    // control, on a Mac the command key
  bool selecting = false;  // shift
};

struct RawInput {
  enum Kind { kDown, kMove, kUp, kCancel, kWheel, kKey, kText };
  static constexpr int kMouse = -1;  // the finger number of the mouse, which also enters unpressed

  Kind kind = kMove;
  int finger = kMouse;
  Vec2 at;     // window coordinates, as the system reports them
  Vec2 wheel;  // notches; y grows upwards
  KeyPress key = {};
};

class SceneObject;

class Input {
 public:
  // The only way in. Escape counts as "Back".
  static void Feed(RawInput event);
  // From a place on the screen to the window coordinates that Feed wants.
  static Vec2 ToWindow(Vec2 place);

  // ---- the switch for all of it ----
  // Off while anybody who switched it off lives and has not switched it on again. What is pressed
  // then is let go without a click.
  static void SwitchOff(Object* owner);
  static void SwitchOn(Object* owner);
  static bool on();

  // ---- as it is in this frame ----
  static bool pointerDown();  // any finger, also one that came and went within it
  static bool pressed();      // one went down
  static bool released();     // one went up
  static bool touched();      // either of these, or a key
  static Vec2 position();     // of the pointer that moved last
  static int touches();       // how many, keys too, since the game began
  // How many things the player has begun with his fingers, one after the other: he has pressed what
  // answers them, or dragged something. The same again is no other; to scroll a list, or to rest a
  // finger on the letters, is none. What comes late can tell by it that he has gone on.
  static int begun();
  // Only what nobody took, see below.
  static bool KeyPressed(std::string_view key);
  static const std::string& typed();  // For tests.

  // ---- keys ----
  // Who asked last hears each key first; it goes on to the one before while the answer is false.
  static void TakeKeys(Object* owner, Callback<bool(const KeyPress&)> taker);
  static void LeaveKeys(const Object* owner);

  // ---- fingers ----
  // A press becomes a drag once it has moved this far, in design units: 10 pixels, more on screens
  // with more than 160 dots an inch.
  static float dragThreshold();
  static void SetDensity(float dotsPerInch);
  static void SetSeveralFingers(bool several);  // off: all but the first are ignored
  // Whether a tap there would now be meant for that object; see Pointer::meant and unseen.
  static bool WouldMean(const SceneObject* object, Vec2 place);
  static bool WouldStartle(const SceneObject* object, Vec2 place);

 private:
  struct State;
  static State& state();
  static void Frame();
  static void Deliver(const RawInput& event);
  static void DeliverKey(const KeyPress& press);
};
