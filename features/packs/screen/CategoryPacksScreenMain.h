#pragma once
// The list of category packs, below a meter that fills with each finished one. A pack that was
// finished since the last visit is counted here, and paid for before anything moves.

#include "engine/scene/Component.h"

#include <vector>

class CategoryPackButton;
struct CategoryCompletionReward;
struct CategoryPackInfo;

class CategoryPacksScreenMain : public Component {
 public:
  static constexpr int kFirstPackCell = 2;  // the header lies over those before it

  Ref<SceneObject> completionMeter, rewardIcon;
  Ref<Slider> meterSlider;
  Ref<Label> goalLabel, meterLabel, subtitleLabel;
  Ref<Particles> rewardParticles;
  Ref<RecyclingList> list;

  // Owned ones first; then new ones before those seen, and seasonal ones before the others.
  // Finished ones are left out, until there are no others.
  static std::vector<const CategoryPackInfo*> SortPacks();
  const std::vector<const CategoryPackInfo*>& SortedPackData() const { return sortedPackData; }
  CategoryPackButton* GetPackButtonFromId(int packIdToFind) const;

  void Initialize();
  void ResolveQueuedActions();
  void CloseWindow();

  void OnStart() override;

 private:
  void ShowMeter();
  void DoPackCompleteAnimation(const CategoryPackButton* packButton, int counted, int target,
                               const CategoryCompletionReward* goalRewardData);

  std::vector<const CategoryPackInfo*> sortedPackData;
};
