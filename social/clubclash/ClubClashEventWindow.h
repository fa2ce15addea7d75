#pragma once
// The window of the club clash, with four views: the match, the invitation for a player without a
// club, the wait for a match or for its result, and the result.

#include "engine/ui/Sprites.h"
#include "social/contests/ClashWindow.h"

class CurrencyCollectAnimationInstantiator;

class ClubClashEventWindow : public ClashWindow {
 public:
  Ref<Label> rewardText, rewardGoldenCurrencyText, playerContributionText;
  Ref<Label> playerTeamNameText, opposingTeamNameText;
  Ref<SceneObject> playerTeamNameBox, opposingTeamNameBox;
  std::vector<Ref<Label>> infoRewardGoldenCurrencyText;
  Ref<CurrencyCollectAnimationInstantiator> goldenCollector;
  SpriteRef missingOpponentClubImage;

  void SetUpWindow(bool fromGameButton);  // right after it is queued; chooses the view
  void DisplayEvent();
  void DisplayInBetweenState();
  void DisplayCrownClashResult();
  void DisplayClubValues();
  void DisplayCurrentPrize();
  void UpdateTimerText();

  void FindClubButtonClick(bool connected);
  void CollectReward(bool connected);
  void LoadGameplayScene(bool connected);

  void OnCreated() override;

 protected:
  AccessPoint AccessPointIn(bool gameScene) const override;
  void FillInfo() override;
  void CleanUI() override;

 private:
  enum class View { None, Event, InBetween, Result };
  static View DueView();
  void ShowDueView();
  void DisplayInvitation();
  void DisplayContribution();

  View view_ = View::None;
  bool collected_ = false;
  int counting_ = 0;  // counters that have not reached their end
};
