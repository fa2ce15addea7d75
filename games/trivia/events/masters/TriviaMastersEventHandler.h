#pragma once
// Trivia Masters: every few levels one category of the offer is marked. A quiz won in it earns a
// token, enough tokens bring a prize, and the count begins again.

#include "events/frame/listeners/QuizListener.h"
#include "games/trivia/econ/QuizTerms.h"
#include "games/trivia/events/QZRCycleEventHandler.h"
#include "games/trivia/events/QZREventProgression.h"

class TriviaMastersEventProgress : public QZREventProgression {
 public:
  static constexpr std::string_view KEY_TOKENS = "tokens", KEY_NEXT_LEVEL = "nextTMLevel";
  TriviaMastersEventProgress();

  int Tokens = 0;
  int NextTMLevel;  // from there on an offer is marked
  // Not stored.
  std::string SelectedCategory;
  bool IsPlayingTMQuiz = false;

  std::string_view PREF_EVENT_PROG() const override { return "qzr_masters_evt_prg"; }
};

class TriviaMastersEventHandler : public QZRCycleEventHandler, public QuizListener {
 public:
  static constexpr std::string_view TRIVIA_MASTERS_NAME = "TRIVIA MASTERS";
  static constexpr std::string_view TRIVIA_MASTERS_EVENT_ID = "TriviaMasters";
  static constexpr std::string_view EVENT_TRACKING_ID = "Trivia Masters Event";
  static inline Ref<TriviaMastersEventHandler> Instance;
  static TriviaMastersEcon EventEcon();  // the defaults until data name another

  TriviaMastersEventProgress eventProgress;

  std::string GetEventProgressText() { return GetProgressBar()->text; }
  float GetEventProgressValue() { return GetProgressBar()->value; }
  bool IsEligible();
  void EarnToken();
  void ShowTriviaMastersPopup();

  Categories GetEventsRegisteredCategories(Categories offer) override;
  void OnCategorySelected(QZRCategorySelectionInfo& category) override;
  void OnCategoryComplete() override;
  std::optional<EventProgress> GetProgressBar() override;

 private:
  QZREventProgression& progress() override { return eventProgress; }
  void ClearProgress() override { eventProgress = {}; }
  void FollowData() override;
  void ShowEventWindow() override { ShowTriviaMastersPopup(); }

  static void ParseEcon(const EventData& economy);
  Action CheckEventGoal();  // pays, and gives what shows it; empty short of the goal
  static void CollectReward();
  void ShowTriviaMastersRewardPopup(const TriviaMastersEcon& paid);
};
