#include "features/cardpick/PickerGameButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "features/cardpick/CardFace.h"

using This = PickerGameButton;
static const auto described = Describe<This, Component>("PickerGameButton")
                                  .Required("face", &This::face)
                                  .Required("chosenOutline", &This::chosenOutline);

Button* This::myButton() const {
  return Get<Button>();
}

void This::OnCreated() {
  myButton()->clicked.Add(this, &This::OnClick);
  SetImageLocation(object());
}

void This::SetImageLocation(const SceneObject* pos) {
  chosenOutline->SetActive(false);
  face->ShowBack();
  face->object()->SetWorldPosition(pos->worldPosition());
  face->GetOrAdd<FadeGroup>()->SetAlpha(0);
}

void This::TweenImageHome(float duration) {
  Tween::Alpha(face->object(), 1, 0.4f * duration);
  Tween::Move(face->object(), {}, duration);
}

Routine This::doReveal(bool selected) {
  constexpr float kHalfTurn = 0.3f;
  co_await Tween::ScaleX(face->object(), 0, kHalfTurn).SetEase(Ease::kInQuad);
  face->Show(value);
  face->SetGrey(!selected);
  chosenOutline->SetActive(selected);
  Tween::ScaleX(face->object(), 1, kHalfTurn);
}
