#include "features/daily/screens/WGDailyChallengeCalendarDayDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"

using This = WGDailyChallengeCalendarDayDisplay;
static const auto described =
    Describe<This, PanelryCalendarDayDisplay>("WGDailyChallengeCalendarDayDisplay")
        .Required("present_past_bg", &This::present_past_bg)
        .Required("outline", &This::outline)
        .Required("starGroup_m", &This::starGroup_m)
        .Required("starGroup_e", &This::starGroup_e)
        .Field("fullStarsBg", &This::fullStarsBg)
        .Field("lessStarsBg", &This::lessStarsBg)
        .Field("fullStar", &This::fullStar)
        .Field("lessStar", &This::lessStar);

void This::SetupDayDisplay(const DailyChallenge_DayProgress& progress) {
  DayProgress = progress;
  present_past_bg->SetSprite(IsDayCompleted() ? fullStarsBg : lessStarsBg);
  starGroup_m->star_fill = starGroup_e->star_fill = IsDayCompleted() ? fullStar : lessStar;
  starGroup_m->Setup(progress.stars_m);
  starGroup_e->Setup(progress.stars_e);
}

bool This::IsDayCompleted() const {
  constexpr int kAll = WGDailyChallengeManager::REQUIRED_STARS;
  return DayProgress.stars_m >= kAll && DayProgress.stars_e >= kAll;
}

void This::Select() {
  outline->SetActive(true);
}

void This::ResetUI() {
  outline->SetActive(false);
}
