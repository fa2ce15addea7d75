/*
 * Loops a quick shrink to 0.8 and a springy return while enabled; disabling kills the loop and
 * restores full scale.
 */
#include "ui/tutorials/Pokes.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

DESCRIBE(Pokes, Component) {}

void Pokes::OnEnabled() {
  Sequence(this)
      .Wait(0.6f)
      .Append(Tween::Scale(object(), 0.8f, 0.15f))
      .Append(Tween::Scale(object(), 1, 0.3f).SetEase(Ease::kOutBack))
      .SetLoops(-1);
}

void Pokes::OnDisabled() {
  Tween::KillAll(this);
  object()->SetScale(1);
}
