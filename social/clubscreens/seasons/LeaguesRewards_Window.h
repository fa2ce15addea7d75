#pragma once
// Browses what a season pays in each tier, beginning with that of the player's club.

#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIGuildTierDisplay;
class LeaguesUI_TierRewardDisplay;

class LeaguesRewards_Window : public Component {
 public:
  Ref<LeaguesUIGuildTierDisplay> mainTierDisplay, prevButtonDisplay, nextButtonDisplay;
  std::vector<Ref<LeaguesUI_TierRewardDisplay>> rewards;
  Ref<Button> prevButton, nextButton, closeButton;

  int buttonIndex() const { return currentTier - 1; }
  // One tier down, one tier up; both go round.
  void OnClick_Previous();
  void OnClick_Next();
  void UpdateUITier();

  void OnEnabled() override;
  void OnStart() override;

 private:
  int TierBelow() const;
  int TierAbove() const;

  int currentTier = -1;
};

}  // namespace KVQ::Social::Leagues
