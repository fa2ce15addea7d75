/*
 * Collect starts a routine that hands itemGroup to the event's button, flies it there, plays the
 * burst and at last deactivates the object. Init has to come first, as Collect does nothing
 * without a button.
 */
#include "common/effects/GenericMovingObject.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(GenericMovingObject, Component) {
  REQUIRED(itemGroup, item);
  FIELDS(particle, flyToPreDelay, flyToDuration, flyToAfterDelay, easeX, easeY);
}

void GenericMovingObject::ShiftToCell(SceneObject* newParent) {
  if (!newParent) return;
  object()->SetParent(newParent);
  object()->SetPosition({});
}

void GenericMovingObject::Collect() {
  if (eventButton_) StartRoutine(FlyToButton());
}

Routine GenericMovingObject::FlyToButton() {
  // From here on 0, 0 is the place of the button, which both tweens aim for.
  itemGroup->SetParent(eventButton_);
  co_await Seconds(flyToPreDelay);
  Tween::MoveX(itemGroup, 0, flyToDuration).SetEase(easeX);
  Tween::MoveY(itemGroup, 0, flyToDuration).SetEase(easeY);
  co_await Seconds(flyToDuration);
  // Only the item, since the group also holds the particles that burst now.
  item->SetActive(false);
  if (particle) particle->Play();
  co_await Seconds(flyToAfterDelay);
  object()->SetActive(false);
}

void GenericMovingObject::OnDestroyed() {
  if (itemGroup) itemGroup->Destroy();  // may still be at the button
}
