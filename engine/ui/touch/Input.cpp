/*
 * Feed only queues. Frame, hooked into World::input by the first event, clears what held for the
 * last frame and passes the queue to Deliver, which offers keys to the takers and turns the rest
 * into calls on Pointers, with places in design units. The polled functions read the same State,
 * so pressed, released and the untaken keys last until the next Frame. While anybody keeps input
 * switched off, queued events are dropped and held fingers let go.
 */
#include "engine/ui/touch/Input.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/ui/touch/BackKey.h"
#include "engine/ui/touch/Pointers.h"

#include <algorithm>
#include <utility>
#include <vector>

static constexpr float kWheelNotch = 120;  // units to scroll

struct Input::State {
  struct Taker {
    Ref<Object> owner;
    Callback<bool(const KeyPress&)> take;
  };

  bool hooked = false;  // into the frame
  std::vector<RawInput> waiting;
  Pointers pointers;
  std::vector<Ref<Object>> offBy;
  std::vector<Taker> takers;  // the last one hears first

  bool pressed = false, released = false, keyed = false;
  int touches = 0;
  Vec2 position;
  std::vector<std::string> keys;
  std::string typed;

  float density = 160;
  bool severalFingers = true;
};

Input::State& Input::state() {
  static State& state = PerWorld();
  return state;
}

static Vec2 ToDesign(Vec2 window) {
  const Renderer* renderer = Renderer::current();
  return renderer ? renderer->ToDesign(window) : Screen::fit().ToDesign(window);
}

Vec2 Input::ToWindow(Vec2 place) {
  // Probes the conversion at two points and inverts it, which holds as long as each axis is only
  // shifted and scaled. If (0, 0) gives (10, 700) and (1, 1) gives (10.5, 699.5), the place (20,
  // 690) comes back as (20, 20).
  const Vec2 origin = ToDesign({0, 0}), across = ToDesign({1, 1}) - origin;
  return {(place.x - origin.x) / across.x, (place.y - origin.y) / across.y};
}

void Input::Feed(RawInput event) {
  State& now = state();
  if (!std::exchange(now.hooked, true)) World::input.Add(Action(Frame));
  now.waiting.push_back(std::move(event));
}

void Input::Frame() {
  State& now = state();
  now.pressed = now.released = now.keyed = false;
  now.keys.clear();
  now.typed.clear();
  now.pointers.Look();
  // The queue is emptied before the walk, so what a handler feeds meanwhile waits for the next
  // frame. on() is asked for each event, as the one before may have switched input off.
  for (const RawInput& event : std::exchange(now.waiting, {})) {
    if (on()) Deliver(event);
  }
  if (!on()) now.pointers.CancelAll();
}

void Input::Deliver(const RawInput& event) {
  if (event.kind == RawInput::kKey || event.kind == RawInput::kText) return DeliverKey(event.key);
  State& now = state();
  if (event.kind == RawInput::kCancel) return now.pointers.CancelAll();

  const bool mouse = event.finger == RawInput::kMouse;
  // A finger that is already down may go on; only one that joins it is turned away, before it can
  // change position or touches.
  const bool another = now.pointers.anyDown() && !now.pointers.isDown(event.finger);
  if (another && !now.severalFingers) return;
  const Vec2 place = now.position = ToDesign(event.at);
  // Set for each event, because it depends on the density and on the scale of the screen.
  now.pointers.dragThreshold = dragThreshold();
  switch (event.kind) {
    case RawInput::kDown:
      now.pressed = true;
      ++now.touches;
      return now.pointers.Down(event.finger, place);
    case RawInput::kUp:
      now.released = true;
      return now.pointers.Up(event.finger, place, mouse);
    case RawInput::kWheel:
      return now.pointers.Wheel(event.finger, place, event.wheel * kWheelNotch);
    default:
      return now.pointers.Move(event.finger, place, mouse);
  }
}

void Input::DeliverKey(const KeyPress& press) {
  State& now = state();
  now.keyed = true;
  ++now.touches;
  KeyPress key = press;
  if (key.key == "Escape" || key.key == "AC Back") key.key = "Back";
  std::erase_if(now.takers, [](const State::Taker& taker) { return !taker.owner; });
  const std::vector<State::Taker> takers = now.takers;  // they come and go with what keys do
  for (auto taker = takers.rbegin(); taker != takers.rend(); ++taker) {
    if (key.key == "Back" && BackKey::passesBy && BackKey::passesBy(taker->owner)) continue;
    bool taken = false;
    Guard::Run(taker->owner, [&] { taken = taker->take(key); });
    if (taken) return;
  }
  if (!key.key.empty()) now.keys.push_back(key.key);
  now.typed += key.text;
}

// ---- the switch ----

void Input::SwitchOff(Object* owner) {
  // An owner is listed once, so a single SwitchOn undoes any number of its SwitchOffs.
  auto& by = state().offBy;
  if (std::find(by.begin(), by.end(), owner) == by.end()) by.push_back(owner);
}

void Input::SwitchOn(Object* owner) {
  std::erase_if(state().offBy, [&](const Ref<Object>& by) { return !by || by == owner; });
}

bool Input::on() {
  const auto& by = state().offBy;
  // An owner that has died no longer counts, even if it never switched input on again.
  return std::none_of(by.begin(), by.end(), [](const Ref<Object>& owner) { return bool(owner); });
}

// ---- polled ----

bool Input::pointerDown() {
  return state().pressed || state().pointers.anyDown();
}

bool Input::pressed() {
  return state().pressed;
}

bool Input::released() {
  return state().released;
}

Vec2 Input::position() {
  return state().position;
}

int Input::touches() {
  return state().touches;
}

int Input::begun() {
  return state().pointers.begun();
}

bool Input::touched() {
  const State& now = state();
  return now.pressed || now.released || now.keyed;
}

bool Input::KeyPressed(std::string_view key) {
  const auto& keys = state().keys;
  return std::find(keys.begin(), keys.end(), key) != keys.end();
}

const std::string& Input::typed() {
  return state().typed;
}

// ---- keys and fingers ----

void Input::TakeKeys(Object* owner, Callback<bool(const KeyPress&)> taker) {
  // An owner has one taker at most. Asking again replaces it and moves the owner to the end, where
  // it hears first.
  LeaveKeys(owner);
  state().takers.push_back({owner, std::move(taker)});
}

void Input::LeaveKeys(const Object* owner) {
  std::erase_if(state().takers, [&](const State::Taker& taker) { return taker.owner == owner; });
}

float Input::dragThreshold() {
  constexpr float kPixels = 10, kUsualDensity = 160;
  // At 320 dots an inch this is 20 pixels, and at 160 or fewer it stays 10. With a scale of 2,
  // those 20 pixels are 10 design units.
  const float pixels = kPixels * std::max(1.f, state().density / kUsualDensity);
  return pixels / Screen::fit().scale;
}

void Input::SetDensity(float dotsPerInch) {
  state().density = dotsPerInch;
}

void Input::SetSeveralFingers(bool several) {
  state().severalFingers = several;
}

bool Input::WouldMean(const SceneObject* object, Vec2 place) {
  return state().pointers.WouldMean(object, place);
}

bool Input::WouldStartle(const SceneObject* object, Vec2 place) {
  // Refreshes what is known about the place of the last tap, as it may have changed since the
  // frame began.
  state().pointers.Look();
  return state().pointers.WouldStartle(object, place);
}
