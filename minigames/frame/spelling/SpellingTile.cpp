#include "minigames/frame/spelling/SpellingTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace KVQ::Minigames {

using This = SpellingTile;
static const auto described = Describe<This, Component>("SpellingTile")
                                  .Required("letter", &This::letter)
                                  .Required("btn", &This::btn)
                                  .Required("canvasGroup", &This::canvasGroup)
                                  .Required("face", &This::face)
                                  .Required("hiddenTileSprite", &This::hiddenTileSprite)
                                  .Required("shownSprite", &This::shownSprite)
                                  .Field("textOutline", &This::textOutline)
                                  .Field("hintColor", &This::hintColor);

void This::SetHiddenState(bool hidden) {
  face->SetSprite(hidden ? hiddenTileSprite : shownSprite);
  FaceAtRest();
}

void This::SetHinted() {
  face->SetEnabled(false);
  letter->SetColor(hintColor);
  letter->SetOutline(textOutline);
}

void This::SetSubmitted(bool inUse) {
  submitted = inUse;
  canvasGroup->SetAlpha(inUse ? 0 : 1);
  btn->SetInteractable(!inUse);
}

SceneObject* This::FaceAtRest() const {
  SceneObject* const look = face->object();
  Tween::KillAll(look);
  look->SetAnchored({});
  look->SetScale(1);
  return look;
}

void This::Pop(float delay) {
  Tween::Scale(FaceAtRest(), 1, 0.25f).From(Vec2{}).SetDelay(delay).SetEase(Ease::kOutBack);
}

void This::FlyFrom(const SpellingTile& other) {
  SceneObject* const look = FaceAtRest();
  look->SetWorldPosition(other.object()->worldPosition());
  Tween::MoveAnchored(look, {}, 0.16f);
}

void This::Hop(float delay) {
  Tween::PunchScale(face->object(), {0.25f, 0.25f}, 0.25f, 1).SetDelay(delay);
}

}  // namespace KVQ::Minigames
