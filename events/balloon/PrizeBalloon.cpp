#include "events/balloon/PrizeBalloon.h"

namespace PrizeBalloon {

const std::map<PayerType, std::vector<CoinRewardChance>> CoinRewardsData = {
    {PayerType::NonPayer, {{10, 1}, {15, 2}}},
    {PayerType::LapsedPayer, {{5, 2}, {10, 1}}},
};

void Progress::LoadFromJSON() {
  const Json kept = ReadKey(pref_prize_balloon);
  levelsCompletedThisSession = kept["lvls_completed"].Int();
  if (!FromText(kept["last_time"].Text(), lastBalloonShownTime)) lastBalloonShownTime = {};
  dailyShownTimes = kept["daily_shown_times"].Int();
  balloonAppearedWithinLevel = kept["appearance_in_lvl"].Int();
}

void Progress::SaveToJSON() {
  WriteKey(pref_prize_balloon, Json()
                                   .Set("lvls_completed", levelsCompletedThisSession)
                                   .Set("last_time", ToText(lastBalloonShownTime))
                                   .Set("daily_shown_times", dailyShownTimes)
                                   .Set("appearance_in_lvl", balloonAppearedWithinLevel));
}

}  // namespace PrizeBalloon
