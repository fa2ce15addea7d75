/*
 * Draws one calendar day from its morning and evening stars, with a different background and star
 * sprite when both are complete. SetupDayDisplay does the drawing; Select and ResetUI just switch
 * the outline.
 */
#include "features/daily/screens/WGDailyChallengeCalendarDayDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"

DESCRIBE(WGDailyChallengeCalendarDayDisplay, PanelryCalendarDayDisplay) {
  REQUIRED(present_past_bg, outline, starGroup_m, starGroup_e);
  FIELDS(fullStarsBg, lessStarsBg, fullStar, lessStar);
}

void WGDailyChallengeCalendarDayDisplay::SetupDayDisplay(
    const DailyChallenge_DayProgress& progress) {
  // Stored first, because IsDayCompleted reads this field.
  DayProgress = progress;
  present_past_bg->SetSprite(IsDayCompleted() ? fullStarsBg : lessStarsBg);
  // Chosen before Setup, which copies star_fill into the images.
  starGroup_m->star_fill = starGroup_e->star_fill = IsDayCompleted() ? fullStar : lessStar;
  starGroup_m->Setup(progress.stars_m);
  starGroup_e->Setup(progress.stars_e);
}

bool WGDailyChallengeCalendarDayDisplay::IsDayCompleted() const {
  constexpr int kAll = WGDailyChallengeManager::REQUIRED_STARS;
  return DayProgress.stars_m >= kAll && DayProgress.stars_e >= kAll;
}

void WGDailyChallengeCalendarDayDisplay::ResetUI() {
  outline->SetActive(false);
}
