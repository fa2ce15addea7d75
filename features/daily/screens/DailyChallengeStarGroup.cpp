/*
 * Shows earned stars by swapping the sprites of existing images, or replaces the stars with copies
 * spread along a bar.
 */
#include "features/daily/screens/DailyChallengeStarGroup.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(DailyChallengeStarGroup, Component) {
  FIELDS(star_fill, star_empty);
}

void DailyChallengeStarGroup::Setup(int stars) {
  // The count drops with each image: 2 stars over three images test 2, 1 and 0, giving two filled.
  for (Image* const image : object()->GetAllBelow<Image>(true))
    image->SetSprite(stars-- > 0 ? star_fill : star_empty);
}

void DailyChallengeStarGroup::PlaceStars(const SceneObject* starMoldkit,
                                         const std::vector<int>& thresholds) {
  while (SceneObject* const old = object()->child(0)) old->Destroy();
  for (const int percent : thresholds)
    SceneObject::Copy(starMoldkit, object())->SetAnchor({static_cast<float>(percent) / 100, 0.5f});
}
