#pragma once
// The play button of the trivia lobby. It shows what the next quiz costs and takes the coins; the
// first levels are free.

#include "ui/stage/ButtonPlayGame.h"

class CoinCurrencyCollectAnimationInstantiator;
class TweenCoinsText;

class QZRPlayButton : public ButtonPlayGame {
 public:
  Ref<TweenCoinsText> entryCostText;
  Ref<CoinCurrencyCollectAnimationInstantiator> coinAnim;
  Ref<SceneObject> coinFlyTo;
  Ref<SceneObject> playTextGO, playTextFtuxGO;  // while quizzes cost, and while they are free
  Ref<Particles> sparkles;
  static constexpr int kCostStartLevel = 3;
  int costStartLevel = kCostStartLevel;

  static int entryCost();
  void OnStarMultiChanged();

  void OnStart() override;
  void OnButtonClick() override;

 private:
  void SetupPlayText() override;
  bool free() const;
  Routine Pay();
  void Enter();
};
