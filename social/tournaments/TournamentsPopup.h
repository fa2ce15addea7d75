#pragma once
// The standings of the running tournament, with the player's own row pinned below them, and panels
// for prizes and rules. A popup, or a flyout over the card of a finished level.

#include "engine/scene/Component.h"
#include "social/tournaments/TournamentInfo.h"

class TournamentsMemberGridItem;
class TournamentsMembersListView;
class TournamentsTierDisplay;

class TournamentsPopup : public Component {
 public:
  bool allowProfileAccess = true;

  Ref<TournamentsTierDisplay> main_tier_display, prizes_tier_display;
  Ref<Label> text_timer, infoDescription;
  Ref<TournamentsMembersListView> membersView;
  Ref<TournamentsMemberGridItem> fixedPlayerGridItem;
  Ref<Button> prizesButton, infoButton;
  Ref<SceneObject> pizesTooltip, infoTooltip;
  Ref<SceneObject> veil;  // behind it as a flyout, which has no background
  // One of each for a rank group. An amount stands on an object that comes and goes with it.
  std::vector<Ref<Label>> rankGroups, prizeGifts, prizeCoins, prizeGems;
  std::vector<Ref<SceneObject>> prizePromotion, prizeDemotion;

  void RefreshUI(bool refill);
  void RefreshPrizesTooltip();
  void RefreshInfoTooltip();
  void UpdateTimer();
  static std::string FormatTimeRemaining(TimeSpan timeSpan);

  void ShowMyProfileFlyout(int ignored);
  void OnPrizesClicked() { pizesTooltip->SetActive(true); }
  void OnInfoClicked() { infoTooltip->SetActive(true); }
  void OnCloseClicked();
  void OnNews();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  std::optional<TournamentInfo> tournamentInfo;
  double nextAsked_ = 0;  // game seconds
};
