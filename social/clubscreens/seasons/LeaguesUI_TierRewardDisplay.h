#pragma once
// One of the seven rows of the rewards window: ranks 1 to 5, then "6-11" and "12-15".

#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIGuildTierDisplay;

class LeaguesUI_TierRewardDisplay : public Component {
 public:
  Ref<Label> rankText, rewardText;            // optional
  Ref<LeaguesUIGuildTierDisplay> leagueText;  // where those ranks play next
  std::vector<Ref<SceneObject>> upArrows, downArrows;

  void UpdateFromLeagueTier(int rank, int tier);  // `rank`: the row, from 1
};

}  // namespace KVQ::Social::Leagues
