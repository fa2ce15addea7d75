#pragma once
// After a wrong answer without a free life: one for gems, or the quiz is lost and the streak too.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class CurrencyStatViewInstantiator;
class GemsCollectAnimationInstantiator;
class TweenCoinsText;

class QZRLossAversionPopup : public Component {
 public:
  Ref<Label> descText, costText;
  Ref<Button> continueButton, exitQuizButton;
  Ref<Image> chestImage;
  SpriteRef bronzeChest, silverChest, goldenChest;
  Ref<GemsCollectAnimationInstantiator> gcAnim;
  Ref<SceneObject> mainGroup, streakBrokenGroup;
  Ref<CurrencyStatViewInstantiator> streakStatViewInstantiator;
  Ref<Image> streakImage;
  SpriteRef streakSprite, brokenStreakSprite;
  Ref<Label> streakText;
  Ref<TweenCoinsText> streakAmountText;

  void OnClickContinue();
  void OnClickNoThanks();

  void OnStart() override;

 private:
  void ShowCost();
  void Decide();
  void VisitStore();
  void GoOn();
  Routine BreakStreak(int lost);
};
