/*
 * Moves and turns the picture of a card while its button stays where the layout put it. The
 * picture waits unseen at some starting place, flies home and, when revealed, changes from back to
 * front.
 */
#include "features/cardpick/PickerGameButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "features/cardpick/CardFace.h"

DESCRIBE(PickerGameButton, Component) {
  REQUIRED(face, chosenOutline);
}

Button* PickerGameButton::myButton() const {
  return Get<Button>();
}

void PickerGameButton::OnCreated() {
  myButton()->clicked.Add(this, &PickerGameButton::OnClick);
  // Hides the picture face down until the dealing moves it.
  SetImageLocation(object());
}

void PickerGameButton::SetImageLocation(const SceneObject* pos) {
  chosenOutline->SetActive(false);
  face->ShowBack();
  face->object()->SetWorldPosition(pos->worldPosition());
  face->GetOrAdd<FadeGroup>()->SetAlpha(0);
}

void PickerGameButton::TweenImageHome(float duration) {
  // Fully visible after 40% of the flight: 0.06 s of 0.15 s.
  Tween::Alpha(face->object(), 1, 0.4f * duration);
  Tween::Move(face->object(), {}, duration);
}

Routine PickerGameButton::doReveal(bool selected) {
  constexpr float kHalfTurn = 0.3f;
  // The face is changed at width 0, when the change cannot be seen. `value` is read only then, so
  // it must be final by that time.
  co_await Tween::ScaleX(face->object(), 0, kHalfTurn).SetEase(Ease::kInQuad);
  face->Show(value);
  face->SetGrey(!selected);
  chosenOutline->SetActive(selected);
  Tween::ScaleX(face->object(), 1, kHalfTurn);
}
