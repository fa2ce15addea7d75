/*
 * Draws the trail's small pieces from plain values handed in by their callers. The list row and
 * the popup share PlaceWagon() and MarkEnd(), so both show the same progress in the same way. The
 * row of days works out a status for each day and passes it to that day's item, which picks the
 * sprites and texts.
 */
#include "events/trail/TrailViews.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

DESCRIBE(WGOnTheTrailDayItem, Component) {
  REQUIRED(rewardAmountGroup, reward, day, progressImg);
  FIELDS(goldenAppleIcons, todayRim);
}
DESCRIBE(WGOnTheTrailDayTracking, Component) {}
DESCRIBE(EventListItemContentOnTheTrail, EventListItemContentProgressbar) {
  REQUIRED(wagon, completionStatus);
}
DESCRIBE(OnTheTrail_Reward, Component) {}

std::string WagonBrokeText() {
  return Localization::Localize("broken_wagon_tooltip_upper", "WAGON BROKE!");
}

std::string TrailDayName(int day) {
  return Format("{0} {1}", Localization::Localize("day_upper", "DAY"), day);
}

void PlaceWagon(Slider& bar, SceneObject& wagon, float progress, bool broken, float lead,
                float farLeft) {
  // Clamped first, because the bar and the wagon's position both use it.
  progress = std::clamp(progress, 0.f, 1.f);
  bar.SetValue(progress);
  bar.fill->SetActive(progress > 0);
  // Positions count from the bar's middle. With a bar of 400, a wagon of 60, a lead of 12 and
  // progress 0.5, x is 0 - 30 + 12 = -18.
  const float x = (progress - 0.5f) * bar.object()->width() - wagon.width() / 2 + lead;
  wagon.SetPosition({std::max(x, farLeft), wagon.position().y});
  wagon.SetRotation(broken ? -10 : 0);
}

void MarkEnd(Image& mark, float progress, bool broken) {
  const char* const sprite = progress < 1 ? "events/trail/done-grey" : "events/trail/done-teal";
  // A broken wagon shows as missed whatever the progress.
  mark.SetSprite(broken ? "events/trail/missed" : sprite);
}

void WGOnTheTrailDayItem::Setup(OnTheTrailEvent::OnTheTrailDayItemStatus status, int dayNumber,
                                int amount) {
  day->SetText(TrailDayName(dayNumber));
  reward->SetText(AmountText(amount));
  progressImg->SetSprite(status == OnTheTrailEvent::OnTheTrailDayItemStatus::SUCCESS ? successSp
                                                                                     : failSp);
  SetPendingIcons(status == OnTheTrailEvent::OnTheTrailDayItemStatus::PENDING);
}

void WGOnTheTrailDayItem::SetPendingIcons(bool active) {
  rewardAmountGroup->SetActive(active);
  for (const auto& icon : goldenAppleIcons) icon->SetActive(active);
  progressImg->object()->SetActive(!active);
}

// A day before the player joined is over, but he has not missed it.
void WGOnTheTrailDayTracking::Setup(int firstDay, int today, const std::vector<bool>& daysRewarded,
                                    const std::vector<int>& rewards) {
  // Stops at the shorter of the saved days and the child objects; rewards needs an entry for each
  // day visited.
  for (int i = 0; i < std::ssize(daysRewarded) && object()->child(i); ++i) {
    // firstDay and today count from 1, i from 0. With firstDay 2 and today 4, day 1 is faded and
    // pending, unpaid days 2 and 3 have failed, and day 4 is pending.
    const bool joined = i >= firstDay - 1;
    const OnTheTrailEvent::OnTheTrailDayItemStatus unpaid =
        joined && i < today - 1 ? OnTheTrailEvent::OnTheTrailDayItemStatus::FAIL
                                : OnTheTrailEvent::OnTheTrailDayItemStatus::PENDING;
    WGOnTheTrailDayItem& day = *object()->child(i)->Get<WGOnTheTrailDayItem>();
    day.GetOrAdd<FadeGroup>()->SetAlpha(joined ? 1 : 0.4f);
    day.Setup(daysRewarded[i] ? OnTheTrailEvent::OnTheTrailDayItemStatus::SUCCESS : unpaid, i + 1,
              rewards[i]);
    if (day.todayRim) day.todayRim->SetActive(i == today - 1);
  }
}

void EventListItemContentOnTheTrail::Setup(float progress, std::string_view progressText,
                                           bool isWagonBroken) {
  // With a wagon of 60 and a bar of 400 this is -170, which keeps the wagon's left edge on the
  // bar's.
  const float farLeft = (wagon->width() - slider->object()->width()) / 2;
  PlaceWagon(*slider, *wagon, progress, isWagonBroken, 12, farLeft);
  MarkEnd(*completionStatus, progress, isWagonBroken);
  text->SetText(progressText);
}
