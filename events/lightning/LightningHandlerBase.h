#pragma once
// What the two lightning events have in common: a count to reach, one prize for it, and a server
// that is told when it was collected.

#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"

class LightningHandlerBase : public WGEventHandler {
 public:
  virtual EventReward GetRewardInfo() = 0;
  virtual std::string_view RewardSource() const = 0;  // for tracking

  std::string GetEventRemainingTime();
  static void ShowInternetRequiredPopup();

  bool IsChallengeCompleted() override { return EventCompleted(); }
  bool IsEventHidden() override { return InExpireInterval() && !IsRewardReadyToCollect(); }
  bool IsRewardReadyToCollect() override;
  WonPrize Owes() override;
  std::optional<EventProgress> GetProgressBar() override;
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }

 protected:
  virtual void OnPressed(bool inLevel) = 0;
  static std::string CountText(int done, int all, bool spaced);
};
