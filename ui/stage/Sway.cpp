/*
 * Sets position and rotation afresh from sine waves of the real time, so no error adds up.
 */
#include "ui/stage/Sway.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <cmath>
#include <numbers>

DESCRIBE(Sway, Component) {
  FIELDS(seconds, phase, place, reach, turn);
}

void Sway::OnUpdate() {
  const double angle = (Time::realNow() / seconds + phase) * 2 * std::numbers::pi;
  const auto wave = [angle](double times) { return static_cast<float>(std::sin(angle * times)); };
  // With 8 seconds and phase 0, after one second x is at 0.71 of its reach and y at its full
  // reach.
  object()->SetAnchored(place + Vec2{reach.x * wave(1), reach.y * wave(2)});
  object()->SetRotation(turn * wave(5));
}
