#pragma once
// Gives the prize of the level challenge. It is paid at the tap; the counters then only show it.

#include "engine/data/Decimal.h"
#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

class WGLevelChallengeCompletePopup : public EventPopup {
 public:
  Ref<Label> coinsRewardText, goldenCurrencyRewardText;
  Ref<SceneObject> windowGroup;
  Ref<Button> collectButton;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> goldenCurrencyAnimControl;

  void OnClick_Collect();
  void OnGoldenCurrencyAnimFinished();

  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }

 private:
  void UpdateUI();
  Routine ShowPrize(Decimal curr_reward, Decimal curr_goldencurr_reward);
};
