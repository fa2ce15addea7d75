/*
 * Fits a card's height to its rows whenever they are resized, between two limits.
 */
#include "features/raids/GrowingCard.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <algorithm>

DESCRIBE(GrowingCard, Component) {
  REQUIRED(card, lowest, highest);
}

void GrowingCard::OnResized() {
  // What the card needs besides the rows: a card of 600 around a parent of 400 gives 200, so rows
  // of 500 ask for 700. The clamp needs lowest to be no greater than highest.
  const float around = card->size().y - object()->parent()->size().y;
  card->SetSize({card->size().x, std::clamp(around + object()->size().y, lowest, highest)});
}
