#include "minigames/arrows/FlyingArrow.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Image.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/ArrowWheelUIController.h"

namespace KVQ::Minigames::ArrowWheel {

using This = FlyingArrow;
static const auto described = Describe<This, Component>("FlyingArrow")
                                  .Required("arrowimage", &This::arrowimage)
                                  .Field("normalSprite", &This::normalSprite)
                                  .Field("brokenSprite", &This::brokenSprite)
                                  .Required("normalColl", &This::normalColl)
                                  .Required("brokenColl", &This::brokenColl)
                                  .Required("rb", &This::rb);

void This::OnCreated() {
  normalColl->touched.Add(this, &This::OnTouched);
  ShowState();
}

void This::ShowState() {
  rb->gravity = hit ? 1 : 0;
  arrowimage->SetSprite(hit ? brokenSprite : normalSprite);
  arrowimage->SetNativeSize();
  normalColl->SetEnabled(!hit);
  brokenColl->SetEnabled(hit);
}

void This::SetSpeed(float speed) {
  rb->SetVelocity({0, speed});
}

void This::ClearRigidBody() {
  SceneObject::Destroy(std::exchange(rb, nullptr));
}

void This::SetNormalColliderActive(bool state) {
  if (!brokenColl->enabled()) normalColl->SetEnabled(state);
}

void This::OnTouched(const Contact& contact) {
  constexpr Vec2 kRebound{-180, -260};  // the way in which the wheel's lower edge goes
  constexpr float kTumble = 320;
  if (hit || !rb || !contact.other || contact.other->object()->tag() != kStuck) return;
  hit = true;
  ShowState();
  rb->SetVelocity(kRebound);
  rb->SetSpin(kTumble);
  ArrowWheelLogic::Instance()->HandleHitArrow();
}

// A body that is switched off forgets how it moved.
void This::OnFixedStep() {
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
