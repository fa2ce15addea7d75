/*
 * Answers the event frame's questions about time left, progress and the prize owed, from the
 * counts and reward data that a concrete event supplies through its virtual methods.
 */
#include "events/lightning/LightningHandlerBase.h"

#include "app/due/Winnings.h"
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
  // Before the count is reached, and again once the prize is collected, the prize goes back with
  // its source but no reward added.
  if (IsRewardReadyToCollect()) GetRewardInfo().AddTo(prize);
  return prize;
}

std::optional<EventProgress> LightningHandlerBase::GetProgressBar() {
  return EventProgress::Of(PointsCollected(), PointsRequired());
}

std::string LightningHandlerBase::CountText(int done, int all, bool spaced) {
  return Concat(done, spaced ? " / " : "/", all);
}
