/*
 * Moves its object across its parent again and again, swaying up and down. The position follows
 * from the clock alone, so nothing adds up from frame to frame.
 */
#include "words/stage/Drift.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static const auto described = Describe<Drift, Component>("Drift")
                                  .Field("seconds", &Drift::seconds)
                                  .Field("phase", &Drift::phase)
                                  .Field("sway", &Drift::sway);

void Drift::OnCreated() {
  // Kept as the middle of the sway, since OnUpdate overwrites the height.
  height_ = object()->anchored().y;
  OnUpdate();
}

void Drift::OnUpdate() {
  constexpr double kSways = 3;  // a crossing
  constexpr double kTurn = 6.283185307;
  const double crossings = Time::realNow() / seconds + phase;
  const float done = static_cast<float>(crossings - std::floor(crossings));
  // With a parent 1000 wide and an object of 200, x runs from -600 to 600.
  const float way = object()->parent()->width() + object()->width();
  // A whole number of sways per crossing brings the sine back to its start when x jumps back, so
  // the height does not jump.
  object()->SetAnchored({(done - 0.5f) * way, height_ + sway * static_cast<float>(std::sin(
                                                                   crossings * kSways * kTurn))});
}
