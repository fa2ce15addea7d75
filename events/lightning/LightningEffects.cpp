/*
 * Draws a jagged line between two points and plays a flash on letters. Setup() stores the ends and
 * draws at once; afterwards the frame skipper calls the same update, which scatters the inner
 * points anew and fades the colour. The flash is separate and waits a random moment after being
 * enabled.
 */
#include "events/lightning/LightningEffects.h"

#include "app/timing/FrameSkipper.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Line.h"

DESCRIBE(LightningEffects, Component) {
  REQUIRED(lineRenderer);
  FIELDS(numOfSegments, color, posRange);
}
DESCRIBE(LightningWordEffects, Component) {}

void LightningEffects::OnCreated() {
  chaoticTen = Random().FloatFromTo(1, 2) * 10;
  auto* const frameSkipper = GetOrAdd<FrameSkipper>();
  frameSkipper->framesToSkip = 5;
  frameSkipper->updateLogic = {this, &LightningEffects::UpdateLightningEffects};
}

void LightningEffects::Setup(Vec2 from, Vec2 to) {
  // Unchanged ends return early, so repeated calls do not force an extra redraw and fade step.
  if (from == start && to == end) return;
  start = from;
  end = to;
  isVertical = from.x == to.x;
  length = isVertical ? to.y - from.y : to.x - from.x;
  lineRenderer->SetWidth(kWidth * kUnit);
  UpdateLightningEffects();
}

void LightningEffects::UpdateLightningEffects() {
  std::vector<Vec2> points{start};
  // Both ends stay exact and only the points between them stray. With 10 segments and a length of
  // 500, the inner points lie at 50 to 400, each up to 10 units aside with the default range, and
  // the end follows at 500.
  for (int i = 1; i < numOfSegments - 1; ++i) {
    const float along = i * length / numOfSegments;
    const float across = Random().FloatFromTo(-posRange, posRange) * kUnit;
    points.push_back(start + (isVertical ? Vec2{across, along} : Vec2{along, across}));
  }
  points.push_back(end);
  lineRenderer->SetPoints(std::move(points));
  lineRenderer->SetColors(color, color);
  // At a rate of 15 and a delta of 0.02, the alpha drops by 0.3 a step. On reaching zero it jumps
  // back to 1, which makes the flicker.
  color.a -= chaoticTen * Time::delta();
  if (color.a <= 0) color.a = 1;
}

void LightningWordEffects::OnCreated() {
  anim = Get<ClipPlayer>();
}

// Out of step with its neighbours.
void LightningWordEffects::OnEnabled() {
  After(Random().FloatFromTo(0, 0.2f), "flash", {this, [this] { anim->Play("Flash"); }});
}
