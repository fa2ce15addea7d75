#pragma once
// A day of the daily challenge's calendar: the stars of its morning above those of its evening, on
// gold when all six are won, or only its number while it is still to come.

#include "common/lists/PanelryCalendarDayDisplay.h"
#include "engine/ui/Sprites.h"
#include "features/daily/DailyChallengeHistory.h"

class DailyChallengeStarGroup;

class WGDailyChallengeCalendarDayDisplay : public PanelryCalendarDayDisplay {
 public:
  Ref<Image> present_past_bg;
  Ref<SceneObject> outline;  // of the chosen day
  Ref<DailyChallengeStarGroup> starGroup_m, starGroup_e;
  SpriteRef fullStarsBg, lessStarsBg;
  SpriteRef fullStar, lessStar;  // an earned star on each of them
  DailyChallenge_DayProgress DayProgress;

  void SetupDayDisplay(const DailyChallenge_DayProgress& progress);
  bool IsDayCompleted() const;
  void SetupAsPresent() override { SetupAsPast(); }
  void Select() override { outline->SetActive(true); }
  void ResetUI();
};
