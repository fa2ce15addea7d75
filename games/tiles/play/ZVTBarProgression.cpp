/*
 * Shows points against a goal as a slider and a text; LoadLevel sets the goal and must come before
 * UpdatePoints, which caps at it.
 */
#include "games/tiles/play/ZVTBarProgression.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTBarProgression, Component) {
  REQUIRED(levelText, text, slider);
}

void ZVTBarProgression::LoadLevel(int required) {
  requiredPoints = required;
  levelText->SetText(Format("LEVEL {0}", App::Player()->level()));
  UpdatePoints(0);
}

void ZVTBarProgression::UpdatePoints(int reached) {
  points = std::min(requiredPoints, reached);
  // The divisor is at least 1, so a goal of 0 gives 0/1 and an empty bar.
  slider->SetValue(static_cast<float>(points) / static_cast<float>(std::max(1, requiredPoints)));
  text->SetText(Format("{0}/{1}", points, requiredPoints));
}

}  // namespace KVQ::Tilewhirl
