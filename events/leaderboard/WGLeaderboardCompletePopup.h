#pragma once
// After the leaderboard's end: the player's final rank, and the prize to collect if there is one.

#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

class WGLeaderboardCompletePopup : public EventPopup {
 public:
  Ref<SceneObject> winner_section, rank_group, loser_section;
  Ref<Label> winner_rank, winner_rank_suffix, winner_reward, loser_rank;
  Ref<Button> collect_button, continue_button;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> gemAnim;

  void SetupWinnerSection();
  void SetupLoserSection();
  void PlayGemAnim();
  void PlayCoinAnim();
  void OnCoinAnimFinished() { ClosePopup(); }
  void ClosePopup();

  void OnEnabled() override;

 private:
  int Collect();  // what was paid just now

  int playerReward = 0, playerRank = 0;
};
