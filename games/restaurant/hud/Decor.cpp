/*
 * Fills ornaments with a random picture or pair when they are created, and makes room for the
 * banner. The random components leave their images alone when the collection is missing or empty.
 * Fit works from the region's present place and size, so it can run again after a resize.
 */
#include "games/restaurant/hud/Decor.h"

#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

namespace Larderlux {

DESCRIBE(SpriteCollection, Component) {
  FIELDS(sprites);
}
DESCRIBE(SpritePair, Component) {
  FIELDS(sprite1, sprite2);
}
DESCRIBE(SpritePairCollection, Component) {
  FIELDS(spritePairs);
}
DESCRIBE(RandomSprite, Component) {
  REQUIRED(target);
  FIELDS(source);
}
DESCRIBE(RandomSpritePair, Component) {
  REQUIRED(target1, target2);
  FIELDS(source);
}
DESCRIBE(ScaleRestaurantForAd, Component) {
  REQUIRED(layoutElement);
  FIELDS(chainedRegion, adOnScale, adOffScale);
}

static void ShowPicture(Image& image, const SpriteRef& sprite) {
  image.SetSprite(sprite);
  image.SetNativeSize();
}

void RandomSprite::Randomize() {
  if (source && !source->Sprites().empty()) ShowPicture(*target, Random().Pick(source->Sprites()));
}

void RandomSpritePair::Randomize() {
  if (!source || source->SpritePairs().empty()) return;
  const SpritePair& pair = *Random().Pick(source->SpritePairs());
  ShowPicture(*target1, pair.sprite1);
  ShowPicture(*target2, pair.sprite2);
}

// The lower edge moves up, and what shrinks still reaches from side to side.
void ScaleRestaurantForAd::Fit(Vec2 scale, float bottom) const {
  if (!chainedRegion) return;
  const Vec2 place = chainedRegion->anchored(), size = chainedRegion->sizeDelta();
  const float pivot = chainedRegion->pivot().y;
  // With pivot 0.5 and bottom 100, a region at rest gets lift 100, size -100 and place 50, so
  // before scaling its upper edge stays put. A second run finds lift 0.
  const float lift = bottom - (place.y - size.y * pivot);
  const float width = chainedRegion->parent()->width();
  chainedRegion->SetScale(scale);
  // At scale 0.8 and width 1000 the region is made 250 wider, since 1250 * 0.8 is 1000.
  chainedRegion->SetSizeDelta({width / scale.x - width, size.y - lift});
  chainedRegion->SetAnchored({place.x, place.y + lift * (1 - pivot)});
}

}  // namespace Larderlux
