#pragma once
// What the handler tells the trail's window. The type of the record chooses the window's face.

#include "engine/data/DateTime.h"

#include <vector>

namespace OnTheTrailEvent {

enum class OnTheTrailDayItemStatus { SUCCESS, FAIL, PENDING };

struct PopupUIParameters_Basic {
  virtual ~PopupUIParameters_Basic() = default;
  int Day = 1, FirstDay = 1;  // today, and that on which the player joined
  TimeSpan TimeLeft;          // of that day
  std::vector<bool> DaysRewarded;
  std::vector<int> Rewards;  // one for each day
  int CompletedLevels = 0, Goal = 1;
};
struct PopupUIParameters_DayInProgress : PopupUIParameters_Basic {};
struct PopupUIParameters_DayCompleted : PopupUIParameters_Basic {};
struct PopupUIParameters_RewardAvailable : PopupUIParameters_Basic {
  int CurrentReward = 0;
};
struct PopupUIParameters_BrokenWagon : PopupUIParameters_Basic {
  int WagonFixPrice = 0;
};

}  // namespace OnTheTrailEvent
