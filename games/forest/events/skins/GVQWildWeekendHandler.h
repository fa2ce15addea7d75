#pragma once
// The wild weekend in the forest game: short texts, and a button that jumps for joy on the card of
// each completed level.

#include "events/streaks/WildWeekendHandler.h"
#include "events/streaks/WildWeekendPopup.h"

class GVQWildWeekendHandler : public WildWeekendHandler {
 public:
  void ShowWildWordProgressInGamePopup();  // Nothing calls this yet.

  bool IsAvailable() override;
  void SetupAndShowPopup() override;
  std::string GetMainMenuButtonText() override;
  bool ShowEventUI(LayoutType layoutType, DisplayContext context) override;
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton, WGEventButtonV2*,
                                                WGLevelClearPopup*) override;
};

class GVQWildWeekendPopup : public WildWeekendPopup {
 public:
  void Setup(int levelsCompleted, int totalLevels, bool hasCollected,
             GameEventRewardType rewardType, DateTime eventEndDate, Action collectCallback,
             Action firstSeenCallback, WildWeekendHandler& handler) override;
};
