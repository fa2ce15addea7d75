#include "events/trail/TrailViews.h"

#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

using Item = WGOnTheTrailDayItem;
using ListRow = EventListItemContentOnTheTrail;
using Status = OnTheTrailEvent::OnTheTrailDayItemStatus;

static const auto describedItem = Describe<Item, Component>("WGOnTheTrailDayItem")
                                      .Required("rewardAmountGroup", &Item::rewardAmountGroup)
                                      .Required("reward", &Item::reward)
                                      .Required("day", &Item::day)
                                      .Field("goldenAppleIcons", &Item::goldenAppleIcons)
                                      .Required("progressImg", &Item::progressImg)
                                      .Field("todayRim", &Item::todayRim);
static const auto describedDays =
    Describe<WGOnTheTrailDayTracking, Component>("WGOnTheTrailDayTracking");
static const auto describedRow =
    Describe<ListRow, EventListItemContentProgressbar>("EventListItemContentOnTheTrail")
        .Required("wagon", &ListRow::wagon)
        .Required("completionStatus", &ListRow::completionStatus);
static const auto describedReward = Describe<OnTheTrail_Reward, Component>("OnTheTrail_Reward");

std::string TrailDayName(int day) {
  return Format("{0} {1}", Localization::Localize("day_upper", "DAY"), day);
}

void PlaceWagon(Slider& bar, SceneObject& wagon, float progress, bool broken, float lead,
                float farLeft) {
  progress = std::clamp(progress, 0.f, 1.f);
  bar.SetValue(progress);
  bar.fill->SetActive(progress > 0);
  const float x = (progress - 0.5f) * bar.object()->width() - wagon.width() / 2 + lead;
  wagon.SetPosition({std::max(x, farLeft), wagon.position().y});
  wagon.SetRotation(broken ? -10 : 0);
}

void MarkEnd(Image& mark, float progress, bool broken) {
  const char* const sprite = progress < 1 ? "events/trail/done-grey" : "events/trail/done-teal";
  mark.SetSprite(broken ? "events/trail/missed" : sprite);
}

void Item::Setup(Status status, int dayNumber, int amount) {
  day->SetText(TrailDayName(dayNumber));
  reward->SetText(AmountText(amount));
  progressImg->SetSprite(status == Status::SUCCESS ? successSp : failSp);
  SetPendingIcons(status == Status::PENDING);
}

void Item::SetPendingIcons(bool active) {
  rewardAmountGroup->SetActive(active);
  for (const auto& icon : goldenAppleIcons) icon->SetActive(active);
  progressImg->object()->SetActive(!active);
}

void WGOnTheTrailDayTracking::Setup(int today, const std::vector<bool>& daysRewarded,
                                    const std::vector<int>& rewards) {
  for (int i = 0; i < std::ssize(daysRewarded) && object()->child(i); ++i) {
    const Status unpaid = i < today - 1 ? Status::FAIL : Status::PENDING;
    Item& day = *object()->child(i)->Get<Item>();
    day.Setup(daysRewarded[i] ? Status::SUCCESS : unpaid, i + 1, rewards[i]);
    if (day.todayRim) day.todayRim->SetActive(i == today - 1);
  }
}

void ListRow::Setup(float progress, std::string_view progressText, bool isWagonBroken) {
  const float farLeft = (wagon->width() - slider->object()->width()) / 2;
  PlaceWagon(*slider, *wagon, progress, isWagonBroken, 12, farLeft);
  MarkEnd(*completionStatus, progress, isWagonBroken);
  text->SetText(progressText);
}
