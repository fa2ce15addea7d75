#include "events/lightning/LightningHandlerBase.h"

#include "app/due/Winnings.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(LightningHandlerBase, WGEventHandler) {}

std::string LightningHandlerBase::GetEventRemainingTime() {
  return TimeLeft::Ticking(GetTimeLeft());
}

void LightningHandlerBase::ShowInternetRequiredPopup() {
  WGMessagePopup::TellOfflineNext();
}

bool LightningHandlerBase::IsRewardReadyToCollect() {
  return PointsCollected() >= PointsRequired() && !EventCompleted();
}

WonPrize LightningHandlerBase::Owes() {
  WonPrize prize{.source = std::string(RewardSource()), .once = OnceInRun()};
  if (IsRewardReadyToCollect()) GetRewardInfo().AddTo(prize);
  return prize;
}

std::optional<EventProgress> LightningHandlerBase::GetProgressBar() {
  return EventProgress::Of(PointsCollected(), PointsRequired());
}

EventReward LightningHandlerBase::ParseRewards(const EventData& rewardData,
                                               const EventReward& fallback) {
  using enum GameEventRewardType;
  for (const auto& [key, value] : rewardData.json().Members()) {
    const int amount = rewardData.Get(key, 0);
    if (amount <= 0) continue;
    const std::string kind = ToLower(Trim(key));
    if (kind == "coins") return {Coins, amount};
    if (kind == "bonus_wheel") return {BonusWheel, amount};
    if (kind == "bonus_spin") return {BonusSlots, amount};
  }
  return fallback;
}

std::string LightningHandlerBase::CountText(int done, int all, bool spaced) {
  return Concat(done, spaced ? " / " : "/", all);
}
