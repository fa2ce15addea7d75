#pragma once
// Small things for the layouts of slot and restaurant: ornaments that differ from visit to visit,
// and room for the banner.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <span>
#include <vector>

namespace Larderlux {

class SpriteCollection : public Component {
 public:
  std::vector<SpriteRef> sprites;
  std::span<const SpriteRef> Sprites() const { return sprites; }
};

// Two pictures that belong together.
class SpritePair : public Component {
 public:
  SpriteRef sprite1, sprite2;
};

class SpritePairCollection : public Component {
 public:
  std::vector<Ref<SpritePair>> spritePairs;
  std::span<const Ref<SpritePair>> SpritePairs() const { return spritePairs; }
};

// Shows one of a collection, at its own size.
class RandomSprite : public Component {
 public:
  Ref<SpriteCollection> source;
  Ref<Image> target;

  void Randomize();
  void OnCreated() override { Randomize(); }
};

class RandomSpritePair : public Component {
 public:
  Ref<SpritePairCollection> source;
  Ref<Image> target1, target2;

  void Randomize();
  void OnCreated() override { Randomize(); }
};

// Stands on the banner's strip: while that shows, a region of the screen shrinks and ends above it.
class ScaleRestaurantForAd : public Component {
 public:
  Ref<SceneObject> chainedRegion;  // fills its parent
  Ref<SceneObject> layoutElement;  // as high as the banner
  Vec2 adOnScale{1, 1}, adOffScale{1, 1};

  void OnEnabled() override { Fit(adOnScale, layoutElement->height()); }
  void OnResized() override { OnEnabled(); }
  void OnDisabled() override { Fit(adOffScale, 0); }

 private:
  void Fit(Vec2 scale, float bottom) const;
};

}  // namespace Larderlux
