#pragma once
// The end of a session. It pays for the checkpoints reached; only then it lets the player restart
// or go home.

#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

namespace KVQ::Minigames {

class MinigameRankSpriteDisplay;

class MinigamesGameOver_Window : public Component {
 public:
  Ref<Slider> nextRankSlider;
  Ref<Label> checkpointsText;
  Ref<Button> collectRewardButton, homeButton, restartButton, storeButton;
  Ref<Label> rewardButtonText;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<MinigameRankSpriteDisplay> mainRankDisplay;
  Ref<SceneObject> mainRankDisplayContainer;
  Ref<Label> rankText;

  void OnClick_RewardButton();
  void OnClick_RestartButton();
  void OnClick_HomeButton();
  void OnClick_StoreButton();

  void OnStart() override;
  void OnEnabled() override;

 private:
  void ShowButtons() const;
  bool IsLeft() const;
};

}  // namespace KVQ::Minigames
