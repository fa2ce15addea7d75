#pragma once
// Shows what finishing some packs has brought. Coins and golden currency are the player's already;
// a bonus game opens from here and pays its own prize.

#include "ui/windows/Popup.h"

#include <vector>

class RewardCollector;
struct CategoryCompletionReward;

class CategoryPackCompletionRewardPopup : public Popup {
 public:
  Ref<Label> descriptionLabel;
  Ref<Button> collectButton;
  Ref<RewardCollector> collector;
  std::vector<Ref<SceneObject>> rewardViews;  // each with an Icon and a Label

  void Initialize(const CategoryCompletionReward& rewardData, int categoriesCleared);
  void OnCollectClick();
  void CloseWindow() { Close(); }

 private:
  const CategoryCompletionReward* reward_ = nullptr;
};
