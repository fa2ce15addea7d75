#include "games/restaurant/hud/Decor.h"

#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

namespace Larderlux {

static const auto describedCollection = Describe<SpriteCollection, Component>("SpriteCollection")
                                            .Field("sprites", &SpriteCollection::sprites);
static const auto describedPair = Describe<SpritePair, Component>("SpritePair")
                                      .Field("sprite1", &SpritePair::sprite1)
                                      .Field("sprite2", &SpritePair::sprite2);
static const auto describedPairs = Describe<SpritePairCollection, Component>("SpritePairCollection")
                                       .Field("spritePairs", &SpritePairCollection::spritePairs);
static const auto describedRandom = Describe<RandomSprite, Component>("RandomSprite")
                                        .Field("source", &RandomSprite::source)
                                        .Required("target", &RandomSprite::target);
static const auto describedRandomPair = Describe<RandomSpritePair, Component>("RandomSpritePair")
                                            .Field("source", &RandomSpritePair::source)
                                            .Required("target1", &RandomSpritePair::target1)
                                            .Required("target2", &RandomSpritePair::target2);
static const auto describedForAd =
    Describe<ScaleRestaurantForAd, Component>("ScaleRestaurantForAd")
        .Field("chainedRegion", &ScaleRestaurantForAd::chainedRegion)
        .Required("layoutElement", &ScaleRestaurantForAd::layoutElement)
        .Field("adOnScale", &ScaleRestaurantForAd::adOnScale)
        .Field("adOffScale", &ScaleRestaurantForAd::adOffScale);

static void Show(Image& image, const SpriteRef& sprite) {
  image.SetSprite(sprite);
  image.SetNativeSize();
}

void RandomSprite::Randomize() {
  if (source && !source->Sprites().empty()) Show(*target, Random().Pick(source->Sprites()));
}

void RandomSpritePair::Randomize() {
  if (!source || source->SpritePairs().empty()) return;
  const SpritePair& pair = *Random().Pick(source->SpritePairs());
  Show(*target1, pair.sprite1);
  Show(*target2, pair.sprite2);
}

// Only the lower edge moves.
void ScaleRestaurantForAd::Fit(Vec2 scale, float bottom) const {
  if (!chainedRegion) return;
  const Vec2 place = chainedRegion->anchored(), size = chainedRegion->sizeDelta();
  const float pivot = chainedRegion->pivot().y;
  const float lift = bottom - (place.y - size.y * pivot);
  chainedRegion->SetScale(scale);
  chainedRegion->SetSizeDelta({size.x, size.y - lift});
  chainedRegion->SetAnchored({place.x, place.y + lift * (1 - pivot)});
}

}  // namespace Larderlux
