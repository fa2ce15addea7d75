#pragma once
// The small pieces that show the trail: its days in the window, and its row in the list of events.

#include "events/frame/list/EventListItemContent.h"
#include "events/trail/OnTheTrailEvent.h"

std::string TrailDayName(int day);  // "DAY 2"
std::string WagonBrokeText();

// Fills the bar and puts the wagon's nose `lead` beyond the end of the fill.
void PlaceWagon(Slider& bar, SceneObject& wagon, float progress, bool broken, float lead,
                float farLeft);

// The mark at the end of the way, grey until the wagon is there.
void MarkEnd(Image& mark, float progress, bool broken);

class WGOnTheTrailDayItem : public Component {
 public:
  Ref<SceneObject> rewardAmountGroup;
  Ref<Label> reward, day;
  std::vector<Ref<SceneObject>> goldenAppleIcons;
  Ref<Image> progressImg;
  Ref<SceneObject> todayRim;  // shown on today's alone
  std::string successSp = "events/trail/done-teal", failSp = "events/trail/gone";

  void Setup(OnTheTrailEvent::OnTheTrailDayItemStatus status, int dayNumber, int amount);
  void SetPendingIcons(bool active);
};

// Its children are the days, in order.
class WGOnTheTrailDayTracking : public Component {
 public:
  void Setup(int firstDay, int today, const std::vector<bool>& daysRewarded,
             const std::vector<int>& rewards);
};

class EventListItemContentOnTheTrail : public EventListItemContentProgressbar {
 public:
  Ref<SceneObject> wagon;
  Ref<Image> completionStatus;

  using EventListItemContentProgressbar::Setup;
  void Setup(float progress, std::string_view progressText, bool isWagonBroken);
};

// Marks the day's reward in the window.
class OnTheTrail_Reward : public Component {};
