#include "ui/stage/Arrives.h"

#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Screen.h"

DESCRIBE(Arrives, Component) {}

void Arrives::OnStart() {
  object()->SetScale(0);
  StartRoutine(PopUp());
}

void Arrives::OnDisabled() {
  Tween::KillAll(object());
  object()->SetScale(1);
}

Routine Arrives::PopUp() {
  constexpr float kSweep = 0.6f;  // seconds from the upper left corner to the lower right one
  co_await EndOfFrame();          // by then it has its place
  const Rect screen = Screen::visible();
  const Vec2 place = object()->worldPosition();
  const float way =
      (place.x - screen.left() + screen.top() - place.y) / (screen.size().x + screen.size().y);
  Tween::Scale(object(), 1, 0.25f).SetEase(Ease::kOutBack).SetDelay(kSweep * way);
}
