/*
 * Works out the place anew from real time in each update, so no rounding errors add up and the
 * frame rate does not change the speed.
 */
#include "ui/stage/Drift.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(Drift, Component) {
  FIELDS(seconds, phase, sway);
}

void Drift::OnCreated() {
  height_ = object()->anchored().y;
  OnUpdate();
}

void Drift::OnUpdate() {
  constexpr double kSways = 3;  // a crossing
  constexpr double kTurn = 6.283185307;
  const double crossings = Time::realNow() / seconds + phase;
  // Floor keeps this from 0 to 1 for negative seconds too: -0.25 crossings give 0.75, then less,
  // which leads left.
  const double done = crossings - std::floor(crossings);
  const float way = object()->parent()->width() + object()->width();
  const float swayed = sway * static_cast<float>(std::sin(done * kSways * kTurn));
  object()->SetAnchored({static_cast<float>(done - 0.5) * way, height_ + swayed});
}
