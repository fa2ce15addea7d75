#pragma once
// The tutorial's first step: a window with nothing of its own to see, which points at the daily
// challenge's card and borrows its taps.

#include "features/daily/tutorial/DailySpotlight.h"
#include "ui/windows/Popup.h"

class UnlockableUIDailyChallenge;

class DailyChallengeTutorialLobbyHelper : public Popup {
 public:
  void Cancel() { Close(); }

  void OnEnabled() override { StartRoutine(Point()); }
  void OnDisabled() override;

 private:
  Routine Point();
  void OnConnectionClicked(bool connected);
  void Launch();

  Ref<UnlockableUIDailyChallenge> dailyChallengeButton;
  DailySpotlight spotlight_;
};
