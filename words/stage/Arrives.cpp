/*
 * Hides its object at the start and lets it grow to full size after a delay that depends on where
 * it lies on the screen.
 */
#include "words/stage/Arrives.h"

#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tween.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

static const auto described =
    Describe<Arrives, Component>("Arrives").Field("sweep", &Arrives::sweep);

void Arrives::OnStart() {
  object()->SetScale(0);
  StartRoutine(PopUp());
}

Routine Arrives::PopUp() {
  co_await EndOfFrame();  // by then it has its place
  const Rect screen = Screen::visible();
  const Vec2 place = object()->worldPosition();
  // 0 in the upper left corner, 1 in the lower right one. The middle of the screen gives 0.5, so a
  // sweep of 0.3 delays it by 0.15 seconds.
  const float way =
      (place.x - screen.left() + screen.top() - place.y) / (screen.size().x + screen.size().y);
  Tween pop = Tween::Scale(object(), 1, 0.25f);
  pop.SetEase(Ease::kOutBack).SetDelay(sweep * way);
}
