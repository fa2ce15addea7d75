#pragma once
// Extra chapter rewards: who completes a chapter while it runs gets the coins of every further
// chapter several times over. The factor is a knob of the economy, and so is where it takes effect.

#include "events/frame/WGEventHandler.h"

class ExtraChapterEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view EXTRA_CHAPTER_EVENT_ID = "ExtraChapterRewards";
  static constexpr std::string_view ExtraChapterKey = "ExtraChapterEvent";
  // Holds the start of the run that has introduced itself, as ExtraChapterKey that of the one
  // joined.
  static constexpr std::string_view RewardPopupShownToday = "ExtraChapterRewardPopupShown";
  static inline Ref<ExtraChapterEventHandler> _Instance;

  bool participatingInEvent = false;
  static float Multiplier();  // that is offered
  TimeSpan TimeRemaining() { return GetTimeLeft(); }
  std::string TimeRemainingFormatted();

  void Init(const EventRecord& eventV2) override;
  void OnEventEnded() override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return {}; }
  std::optional<EventProgress> GetProgressBar() override;
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }
  void OnGameSceneBegan() override;
  void OnBeforeLevelComplete(int) override { ApplyMultiplier(); }
  void OnLevelComplete(int levelsProgressed) override;

 private:
  void OnPressed(bool inLevel);
  void ApplyMultiplier();
  void ShowRewardsPopup();

  bool showParticipationPopup = false;
};
