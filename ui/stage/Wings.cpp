/*
 * Picks one of two sprites by the real time, so birds with the same clock beat together.
 */
#include "ui/stage/Wings.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(Wings, Component) {
  REQUIRED(up, down);
}

void Wings::OnCreated() {
  bird_ = GetOrAdd<Image>();
}

void Wings::OnUpdate() {
  constexpr double kStroke = 0.28, kRound = 5;  // seconds; a round begins with its strokes
  constexpr int kStrokes = 6;
  const int stroke = static_cast<int>(std::fmod(Time::realNow(), kRound) / kStroke);
  // Odd strokes show the wings down: 0.3 seconds is stroke 1, down; 0.6 is stroke 2, up. From 1.68
  // seconds on they stay up.
  bird_->SetSprite(stroke < kStrokes && stroke % 2 ? down : up);
}
