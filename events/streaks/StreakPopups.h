#pragma once
// The windows of the two streak events. Each chooses its face whenever it appears.

#include "events/frame/goal/GoalPopup.h"

class SuperStreakEventHandler;

class SuperStreakPopup : public GoalPopup {
 public:
  void OnEnabled() override;

 protected:
  void OnClick_PlayButton() override { UpdateFeaturePoint(); }
  void OnClick_CollectButton(bool) override;

 private:
  void ShowCanCollectPopup(SuperStreakEventHandler& handler);
  void ShowInfoPopup(SuperStreakEventHandler& handler);
  static void UpdateFeaturePoint();
};

class HotStreakPopup : public GoalPopup {
 public:
  void OnEnabled() override;

 protected:
  void OnClick_PlayButton() override { UpdateFeaturePoint(); }
  void OnClick_CollectButton(bool) override;

 private:
  static void UpdateFeaturePoint();
};
