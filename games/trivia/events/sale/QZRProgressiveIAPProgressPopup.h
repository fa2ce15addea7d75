#pragma once
// After a won quiz the bar of the progressive sale moves a step. At a tier it gives way to a gift,
// in which the free share counts up, and the offer follows.

#include "engine/scene/Component.h"

class QZRProgressiveIAPProgressPopup : public Component {
 public:
  Ref<Label> fillText, freeText;
  Ref<Image> fillBar;
  Ref<SceneObject> banner, barParent, giftClosed, giftOpened, giftParticleSystem;
  Ref<Button> openGiftButton;

  void Init();
  void OnEnabled() override { std::exchange(onAwake, {})(); }

 private:
  Routine AnimateBar();
  Routine OfferGift();
  Routine OpenGift();
  void ShowPercent(float percent);

  Action onAwake;
  bool hasGiftOpened = false;
  int percentBefore_ = 0, percent_ = 0;
};
