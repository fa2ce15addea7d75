#pragma once
// The leaderboard's window: the player's own standing, the time left, and on two tabs the leaders
// and the prizes. It follows the standings while it is open.

#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventWindow.h"

class AvatarSlotPanelry;
class LeaderboardUIMembersView;

class WGLeaderboardPopup : public EventPopup {
 public:
  Ref<Label> rank, playerName, apples, leaderboardEndsText, remainingTime;
  Ref<AvatarSlotPanelry> avatar;
  Ref<LeaderboardUIMembersView> membersView;
  // Optional: the tab of the prizes, and what the leaders' tab looks like once that was touched.
  Ref<Toggle> prizes;
  Ref<Image> leaders;
  SpriteRef tab_disable_create;

  void SetupPlayerInfo();
  void RefreshRemainingTime();
  void HandlePrizesTabValueChanged();
  void OnGameEventHandlerProgress();

  void OnCreated() override;
  void OnEnabled() override;
};
