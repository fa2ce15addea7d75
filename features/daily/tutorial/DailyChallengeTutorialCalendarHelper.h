#pragma once
// The tutorial's last step, a part of the calendar's window: it points at the zoo tiles, then at
// the earlier days.

#include "engine/scene/Component.h"
#include "features/daily/tutorial/DailySpotlight.h"

class DailyChallengeTutorialCalendarHelper : public Component {
 public:
  Ref<SceneObject> zooTilesFocus, previousChallengeFocus;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowZooTiles();
  void ShowPreviousChallenges();
  void Finish();
  void SetDaysClickable(bool clickable);

  DailySpotlight spotlight_;
};
