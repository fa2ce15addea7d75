#pragma once
// A gift that appears with some ceremony: its button leads to the golden ticket.

#include "engine/scene/Component.h"

class Button;
class CRotate;
class FadeGroup;
class Label;
class Particles;

class LXQMysteryGiftPopup : public Component {
 public:
  Ref<Button> collectButton;
  Ref<Label> coinAmountText;
  Ref<SceneObject> titleGroup, radialRays;
  Ref<CRotate> raysRotation;
  Ref<SceneObject> initialPosition;  // how far from its place the gift comes in
  Ref<FadeGroup> giftGroup;
  Ref<Particles> starParticle, glowParticle;
  // Of gifts that hold coins; they stay hidden here.
  Ref<SceneObject> coinGroup, rewardAmountGroup;
  Ref<Particles> burstParticle;

  void InitialSetup();
  virtual void OnCollect();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Routine GiftStageAnim();

  float giftPlace_ = 0;
};
