/*
 * Moves an arrow through its states with two marks: rb is there while it flies or falls, and hit
 * says that it broke. The field takes rb away when the arrow sticks, and from then on neither a
 * touch nor a hold does anything to it here.
 */
#include "minigames/arrows/FlyingArrow.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/ui/graphics/Image.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/ArrowWheelUIController.h"

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(FlyingArrow, Component) {
  REQUIRED(arrowimage, normalColl, brokenColl, rb);
  FIELDS(normalSprite, brokenSprite);
}

void FlyingArrow::OnCreated() {
  normalColl->touched.Add(this, &FlyingArrow::OnTouched);
  ShowState();
}

void FlyingArrow::ShowState() {
  rb->gravity = hit ? 1 : 0;
  arrowimage->SetSprite(hit ? brokenSprite : normalSprite);
  arrowimage->SetNativeSize();
  normalColl->SetEnabled(!hit);
  brokenColl->SetEnabled(hit);
}

void FlyingArrow::SetSpeed(float speed) {
  rb->SetVelocity({0, speed});
}

void FlyingArrow::ClearRigidBody() {
  SceneObject::Destroy(std::exchange(rb, nullptr));
}

void FlyingArrow::SetNormalColliderActive(bool state) {
  // Once the broken collider is on, the whole one cannot come back.
  if (!brokenColl->enabled()) normalColl->SetEnabled(state);
}

void FlyingArrow::OnTouched(const Contact& contact) {
  constexpr Vec2 kRebound{-180, -260};  // the way in which the wheel's lower edge goes
  constexpr float kTumble = 320;
  // A stuck arrow has no body, so of the two that meet only the flying one answers.
  if (hit || !rb || !contact.other || contact.other->object()->tag() != kStuck) return;
  hit = true;
  ShowState();
  rb->SetVelocity(kRebound);
  rb->SetSpin(kTumble);
  ArrowWheelLogic::Instance()->HandleHitArrow();
}

// A body that is switched off forgets how it moved.
void FlyingArrow::OnFixedStep() {
  // Only two cases pass: enabled while held, to be stopped, and disabled while not held, to go on
  // with the stored motion.
  if (!rb || rb->enabled() != IsHeld()) return;
  if (IsHeld()) {
    heldVelocity = rb->velocity();
    heldSpin = rb->spin();
    return rb->SetEnabled(false);
  }
  rb->SetEnabled(true);
  rb->SetVelocity(heldVelocity);
  rb->SetSpin(heldSpin);
}

}  // namespace KVQ::Minigames::ArrowWheel
