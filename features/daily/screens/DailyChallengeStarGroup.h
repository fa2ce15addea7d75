#pragma once
// A row of stars of which the first ones are earned: the images below its object.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <vector>

class DailyChallengeStarGroup : public Component {
 public:
  SpriteRef star_fill, star_empty;

  void Setup(int stars);
  void ResetStars() { Setup(0); }  // Nothing calls this yet.
  // For a group as wide as a bar: in place of its stars, a copy at each percentage.
  void PlaceStars(const SceneObject* starMoldkit, const std::vector<int>& thresholds);
};
