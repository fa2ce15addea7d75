#pragma once
// What the windows of the mini-games show of ranks: a medal, and a bar with the checkpoints.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Minigames {

struct MinigameLevelRank;

enum class RankDisplayType { Small, Medium, Large };

class MinigameRankSpriteDisplay : public Component {
 public:
  static constexpr std::string_view frameWorkBundleName = "minigames_framework";

  Ref<Image> rankImage;
  RankDisplayType typeOfDisplay = RankDisplayType::Small;

  void DisplaySprite(const MinigameLevelRank& rank);  // the first rank has none
  void Setup(const MinigameLevelRank& rank) { DisplaySprite(rank); }
  void OverrideRankWithFlag();
};

// Dresses the slider on its object for the player's rank; the window gives it its value.
class MinigameRankProgressBar : public Component {
 public:
  bool showTooltip = false, showRankIcon = true, showFlagInsteadOfIcon = false;
  Ref<Image> sliderImage;
  Ref<Label> tooltipContainer;
  Ref<MinigameRankSpriteDisplay> rankSprite;
  Ref<SceneObject> sliderRect;
  std::vector<Ref<SceneObject>> sliderTicks, checkpointFlags;

  void OnEnabled() override;

 private:
  void PlaceTicks(const std::vector<int>& checkpoints) const;
};

}  // namespace KVQ::Minigames

ENUM_NAMES(KVQ::Minigames::RankDisplayType, Small, Medium, Large)
