/*
 * Declares a goal window that keeps its own copy of the values and callbacks from Setup, so that
 * it can be drawn again without them being passed anew.
 */
#pragma once
// The window of the wild weekend. Its handler sets it up before it appears.

#include "engine/data/DateTime.h"
#include "events/frame/goal/GoalPopup.h"

class WildWeekendHandler;

class WildWeekendPopup : public GoalPopup {
 public:
  virtual void Setup(int levelsCompleted, int totalLevels, bool hasCollected,
                     GameEventRewardType rewardType, DateTime eventEndDate, Action collectCallback,
                     Action firstSeenCallback, WildWeekendHandler& handler);

  void OnCreated() override;
  void OnEnabled() override;

 protected:
  void OnClick_CollectButton(bool) override;

  std::string description;

 private:
  Action HandleCollectCallback, HandleFirstSeenCallback;
  // At 0 of 0 the goal counts as reached, so Setup has to fill these before the first display.
  int completed_ = 0, total_ = 0;
  bool collected_ = false;
  EventReward prize_;
};
