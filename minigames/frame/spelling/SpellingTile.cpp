/*
 * Shows the state of a tile through its sprite, colours and alpha, and animates the face alone.
 * Pop and FlyFrom first put the face at rest, so a new motion replaces a running one instead of
 * adding to it.
 */
#include "minigames/frame/spelling/SpellingTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace KVQ::Minigames {

DESCRIBE(SpellingTile, Component) {
  REQUIRED(letter, btn, canvasGroup, face, hiddenTileSprite, shownSprite);
  FIELDS(textOutline, hintColor);
}

void SpellingTile::SetHiddenState(bool hidden) {
  face->SetSprite(hidden ? hiddenTileSprite : shownSprite);
  // Ends any motion of the face, so callers start theirs after this call.
  FaceAtRest();
}

void SpellingTile::SetHinted() {
  face->SetEnabled(false);
  letter->SetColor(hintColor);
  letter->SetOutline(textOutline);
}

void SpellingTile::SetSubmitted(bool inUse) {
  submitted = inUse;
  // Only made invisible: the object stays active and keeps its position, from which the letter
  // flies to its place.
  canvasGroup->SetAlpha(inUse ? 0 : 1);
  btn->SetInteractable(!inUse);
}

SceneObject* SpellingTile::FaceAtRest() const {
  SceneObject* const look = face->object();
  Tween::KillAll(look);
  look->SetAnchored({});
  look->SetScale(1);
  return look;
}

void SpellingTile::Pop(float delay) {
  Tween::Scale(FaceAtRest(), 1, 0.25f).From(Vec2{}).SetDelay(delay).SetEase(Ease::kOutBack);
}

void SpellingTile::FlyFrom(const SpellingTile& other) {
  SceneObject* const look = FaceAtRest();
  look->SetWorldPosition(other.object()->worldPosition());
  Tween::MoveAnchored(look, {}, 0.16f);
}

void SpellingTile::Hop(float delay) {
  Tween::PunchScale(face->object(), {0.25f, 0.25f}, 0.25f, 1).SetDelay(delay);
}

}  // namespace KVQ::Minigames
