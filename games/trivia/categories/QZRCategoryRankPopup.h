#pragma once
// Celebrates a new rank in a subcategory. Its coins are the player's already.

#include "engine/ui/Sprites.h"
#include "ui/windows/Popup.h"

class QZRCategoryRankPopup : public Popup {
 public:
  Ref<Image> categoryIcon;
  Ref<Label> rankText, descriptionText, rewardText;
  Ref<Button> collectButton;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;

  // With the rank before; a goal of 0: there is no higher one.
  void Init(SpriteRef categorySp, int currentRank, int nextProgressGoal, int rewardAmount);
  void CollectReward();

  void OnEnabled() override { StartRoutine(RaiseRank()); }

 private:
  Routine RaiseRank();

  int currentRank = 0, rewardAmount = 0;
};
