#include "economy/golden/GoldenCurrencyIcon.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(GoldenCurrencyIcon, Component) {}

// The picture goes with the name, so a game says only once which currency it has.
SpriteRef GoldenCurrencyIcon::OfThisGame() {
  const std::string name = MetaGame().GetSpecialCurrencyLocalizationKey();
  if (name == "acorns_meta") return Sprites::Get("economy/golden/acorn");
  if (name == "stars_meta") return Sprites::Get("ui/star/full");
  return Sprites::Get("ui/currencies/apple");
}

void GoldenCurrencyIcon::OnCreated() {
  if (auto* const image = Get<Image>()) image->SetSprite(OfThisGame());
  if (auto* const particles = Get<Particles>()) particles->SetSprite(OfThisGame());
}
