#pragma once
// The Big Quiz, in the trivia and the phrase game: so many levels before its end, counted from the
// one at which it reached the device, bring gems once.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/QuizListener.h"

#include <climits>

class QZRBigQuizEvent : public WGEventHandler, public QuizListener {
 public:
  static constexpr std::string_view BIG_HINT_ID = "BigQuiz";
  static constexpr std::string_view EVENT_TRACKING_ID = "Big Quiz Event";
  static inline Ref<QZRBigQuizEvent> Instance;

  int startLevel = INT_MAX;
  int reachedLevel = 0;  // while it ran
  int levelsNeeded = 0;  // 0: the data name no goal
  int reward = 0;
  bool rewarded = false, isShown = false;

  int eventProgress() const { return std::max(reachedLevel - startLevel, 0); }
  void OnCollect();  // pays once

  bool IsEventValid() override;
  bool IsEventHidden() override { return rewarded; }
  bool EventCompleted() override { return rewarded; }
  bool IsRewardReadyToCollect() override { return !rewarded && eventProgress() >= levelsNeeded; }
  WonPrize Owes() override;
  void MarkEventRewarded() override;
  void Init(const EventRecord& record) override;
  ProgressStamp LastProgress() override { return {"bigQuiz_prog_ts"}; }

  void OnGameSceneBegan() override;
  void OnMainMenuButtonPressed(bool) override { ShowPopup(); }
  void OnLevelComplete(int levelsProgressed) override;
  void OnCategoryComplete() override;

  std::string GetGameButtonText() override { return GetEventDisplayName(); }
  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;

 private:
  void ParseEventData();
  static void ShowPopup();

  OwnProgression kept_{*this, {BIG_HINT_ID}};
};
