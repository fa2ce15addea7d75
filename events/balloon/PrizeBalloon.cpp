#include "events/balloon/PrizeBalloon.h"

namespace PrizeBalloon {

const std::map<PayerType, std::vector<CoinRewardChance>> CoinRewardsData = {
    {PayerType::NonPayer, {{10, 1}, {15, 2}}},
    {PayerType::LapsedPayer, {{5, 2}, {10, 1}}},
};

DESCRIBE_AS("PrizeBalloon.Progress", Progress) {
  Field("lvls_completed", &Progress::levelsCompletedThisSession);
  Field("last_time", &Progress::lastBalloonShownTime);
  Field("daily_shown_times", &Progress::dailyShownTimes);
  Field("appearance_in_lvl", &Progress::balloonAppearedWithinLevel);
}

}  // namespace PrizeBalloon
