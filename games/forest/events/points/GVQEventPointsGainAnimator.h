#pragma once
// A card that drops in from above with an event's bar: an icon for each point flies into it, the
// bar fills, and a reward that is reached comes forward. The level does not end while it is there.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"

class WGEventHandler;

class GVQEventPointsGainAnimator : public Component {
 public:
  Ref<FadeGroup> bgCanvasGroup, flyoutCanvasGroup;
  Ref<Image> flyoutFrameImage, pointIconImage, rewardIconImage;
  Ref<Label> eventNameText, rewardAmountText, meterFillLabel;
  Ref<Slider> progressSlider;
  SpriteRef spriteFlyoutBgBrown, spriteFlyoutBgBlue;
  Ref<SceneObject> pointsIconParent, radialRay, pointsIconRootTransform;
  SpriteRef iconAttack, iconRaid, iconWordHunt, iconCoins, iconGold, iconFood;
  SpriteRef flyIconAttack, flyIconRaid;
  Ease easeX = Ease::kInSine;
  Curve curveY;
  float duration = 1, symbolScale = 1;
  Ref<WGEventHandler> eventHandler;

  void SetHandler(WGEventHandler& handler);
  void UpdateValue(bool animated);
  void SetProgressBarValue(int pointsCollected, int pointsRequired, bool animated);
  void SetBackground(bool darken);
  void ShowPointGainAnimation(int fromQty, int toQty, int maxQty, Action onAnimationComplete,
                              bool onlyAnimateProgressBar, bool showBackground,
                              bool showBrownFlyout);
  void Close();

  void OnStart() override { StartRoutine(Play()); }

 protected:
  virtual float AdditionalFlyoutLingerTime() const { return 0; }  // seconds

 private:
  Routine Play();
  Routine FlyIcons();
  Tween FlyIcon(int index);
  Tween PresentReward();
  void ShowBar(float value, const std::string& text);

  int icons_ = 0;
  bool hasGain_ = false, reachesReward_ = false;
  Action onAnimationComplete_;
};

// Nothing opens this window yet.
class GVQEventPointsGainAnimatorWordHunt : public GVQEventPointsGainAnimator {
 protected:
  float AdditionalFlyoutLingerTime() const override { return 3; }
};
