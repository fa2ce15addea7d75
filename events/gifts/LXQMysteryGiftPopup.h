#pragma once
// The mystery gift of Lexomire, which appears with some ceremony: its button leads to the golden
// ticket, and then to the coins. Who is interrupted before he has them is given it again.

#include "events/gifts/WGMysteryGiftPopup.h"

class CRotate;

class LXQMysteryGiftPopup : public WGMysteryGiftPopup {
 public:
  Ref<SceneObject> titleGroup, radialRays;
  Ref<CRotate> raysRotation;
  Ref<SceneObject> initialPosition;  // how far from its place the gift comes in
  Ref<FadeGroup> giftGroup;
  Ref<Particles> starParticle, glowParticle;
  // Of gifts that hold coins; they stay hidden here.
  Ref<SceneObject> coinGroup, rewardAmountGroup;
  Ref<Particles> burstParticle;

  void InitialSetup();
  void OnCollect() override;

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Routine GiftStageAnim();

  float giftPlace_ = 0;
};
