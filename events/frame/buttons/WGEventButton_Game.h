#pragma once
// An event's button in the level. It shows the event that the controller picks, and opens the list
// of all unless that event has a reward ready or wants the press. Events aim their flights and
// tooltips at it.

#include "events/frame/buttons/EventButtonBase.h"

class WGGameSceneFlyoutProxy;

class WGEventButton_Game : public EventButtonBase {
 public:
  static constexpr std::string_view ON_WGEVENT_GAME_BUTTON_UPDATE = "OnGameEventButtonUpdate";

  bool runnerUp = false;  // it stands beside the first, with the next pick
  // All optional.
  Ref<SceneObject> rewardTooltip, messageTooltip, lbdRankupFlyout;
  Ref<Label> messageTooltipText;

  // The one that shows this event, else the first; none while none shows.
  static WGEventButton_Game* For(const WGEventHandler* handler);
  static SceneObject* AnchorFor(const WGEventHandler* handler);

  void OnClick(bool isConnected) override;
  void ShowToolTip(std::string_view message);  // for a moment, or until the next touch

  void ShowWordHuntTooltip();
  void ShowRankupFlyout() { mustShowRankupFlyout = true; }
  void DoneQueuingAvailablePopups();

  void OnCreated() override;

 protected:
  Routine UpdateDisplayDelayed() override;

 private:
  WGEventHandler* Pick() const;
  bool Shows(std::string_view type) const;
  void ShowText();
  void showLeaderboardFlyout(Ref<WGGameSceneFlyoutProxy> turn);
  Routine RemoveFlyoutOnClick(Ref<SceneObject> flyout, Ref<WGGameSceneFlyoutProxy> turn);

  bool mustShowRankupFlyout = false;
  RoutineHandle removeMessageTooltipStepline;
};
