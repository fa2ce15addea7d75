/*
 * Rewrites the season's countdown whenever the FrameSkipper runs UpdateLogic, and puts a fixed
 * line in its place once the time is up.
 */
#include "social/clubscreens/seasons/LeaguesUISeasonTimer.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/DateTime.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesManager.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUISeasonTimer, FrameSkipper) {
  REQUIRED(timerText);
  FIELDS(showSeconds);
}

void LeaguesUISeasonTimer::UpdateLogic() {
  const TimeSpan left = LeaguesManager::GetSeasonTimeRemaining();
  if (left <= TimeSpan())
    return timerText->SetText(
        Localization::Localize("league_calculating_rewards", "CALCULATING REWARDS"));
  // With 2 days, 5 hours, 9 minutes and 33 seconds left and showSeconds false it reads "02:05:09";
  // the seconds are passed, but that format has no place for them.
  timerText->SetText(Format(showSeconds ? timeFormat_dhms : timeFormat_dhm, TwoDigits(left.days()),
                            TwoDigits(left.hours()), TwoDigits(left.minutes()),
                            TwoDigits(left.seconds())));
}

}  // namespace KVQ::Social::Leagues
