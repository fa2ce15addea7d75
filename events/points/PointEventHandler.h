#pragma once
// An event in which points climb a ladder of rewards, one reward at a time; what is left over
// counts for the next. It keeps the climb, on the device and on the server. A subclass has the
// economy and the record, says what earns points, and shows them.

#include "events/frame/WGEventHandler.h"
#include "events/points/PointEventEcon.h"
#include "events/points/PointEventProgress.h"

class PointEventHandler : public WGEventHandler {
 public:
  virtual PointEventEcon& Econ() = 0;
  virtual PointEventProgress& ProgressData() = 0;

  virtual int PlayerLevel();  // the restaurant or the forest
  bool IsCurrentEventInCycle() { return myEvent && ProgressData().eventId == myEvent->id; }

  // Setting these two does not save.
  int PlayerTier() { return ProgressData().playerTierAtEventStart; }
  void SetPlayerTier(int tier);
  int ProgressLevel() { return ProgressData().rewardProgressLevel; }
  void SetProgressLevel(int level);

  bool HasCollectedAllRewards();
  bool HasReachedReward();  // and it is still to be collected
  const LDQEventRewardData* GetFinalPrize() { return Econ().GetFinalPrize(PlayerTier()); }
  Decimal GetGrandPrizeSpinAmount() { return Econ().GetGrandPrizeSpinAmount(PlayerTier()); }

  void TakeStep(int step) override;         // the next one
  void AddPoints(int points);               // to the total and towards the reward; saves
  virtual void OnCurrentRewardCollected();  // he has it: on to the next
  virtual void ResetEventProgress();
  void UpdateProgressToServer();

  void PreInit(const EventRecord& record) override;
  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { SetupEvent(); }
  WonPrize Owes() override;           // all rewards that are reached, or will be
  std::string RewardSource() const;   // for tracking
  std::string rewardSource;           // where it isn't the event's name and "Reward"
  void MarkEventRewarded() override;  // all that are reached
  bool IsEventValid() override;
  int UnlockLevel() override;
  bool IsChallengeCompleted() override { return HasCollectedAllRewards(); }
  bool EventCompleted() override { return IsEventExpired() || HasCollectedAllRewards(); }
  bool ActivelyPlayingGameMode() override;
  bool IsPointCollection() override { return true; }
  int PointsCollected() override { return ProgressData().pointsCollected; }
  virtual int PointsToCome() { return 0; }       // they are certain, and count a little later
  virtual void CountPointsToCome() {}            // now
  void SetPointsCollected(int points) override;  // saves
  int PointsRequired() override;                 // 0 without a reward
  const LDQEventRewardData* GetCurrentReward() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::string GetHackPanelEventData() override;

  // Set while points are on their way to the bar; the reward's window comes after them.
  bool suppressRewardCollectionPopup = false;
  bool progressSetByHand = false;  // by a tester: the device's counts then, even if it is behind

  static int Sum(int64_t a, int64_t b);  // stops at the largest int

 protected:
  virtual void SetupEvent();          // after each word of the server
  virtual void ForgetProgress() = 0;  // begins a fresh record

  bool isEventInitialized = false;

 private:
  void TakeServerProgress();
};
