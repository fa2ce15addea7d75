#pragma once
// Trivia Pursuit: three subcategories are drawn, and a few won quizzes in each of them bring gems
// and three new ones. Every few levels one of them is put into the offer. English only.

#include "events/frame/listeners/QuizListener.h"
#include "games/trivia/econ/QuizTerms.h"
#include "games/trivia/events/QZRCycleEventHandler.h"
#include "games/trivia/events/pursuit/TriviaPursuitEventProgress.h"

struct QZRTriviaPursuitEventPopupDisplayInfo;

class QZRTriviaPursuitEventHandler : public QZRCycleEventHandler, public QuizListener {
 public:
  static constexpr std::string_view TRIVIA_PURSUIT_EVENT_ID = "TriviaPursuit";
  static constexpr std::string_view EVENT_TRACKING_ID = "Trivia Pursuit";
  static constexpr std::string_view TRIVIA_PURSUIT_NAME = "TRIVIA PURSUIT";
  static constexpr int kCategories = 3;
  static inline Ref<QZRTriviaPursuitEventHandler> Instance;
  static TriviaPursuitEcon EventEcon();  // the defaults until data name another

  TriviaPursuitEventProgress eventProgress;

  std::string GetEventProgressText() { return GetProgressBar()->text; }
  float GetEventProgressValue() { return GetProgressBar()->value; }
  bool IsEligibleToReroll() const;
  void RerollAnimateCategories();  // for gems
  void RerollCategoriesData();
  // Fewer when fewer are open.
  static std::vector<std::string> GetNewCategories(const std::vector<std::string>& leftOut = {});
  // `forceUpdate`: in the window that is open, with a spin.
  void ShowTriviaPursuitPopup(bool forceUpdate);

  bool IsEventValid() override;
  Categories GetEventsRegisteredCategories(Categories offer) override;
  void OnCategoryComplete() override;
  std::string GetEventDisplayName() override { return std::string(TRIVIA_PURSUIT_NAME); }
  std::optional<EventProgress> GetProgressBar() override;

 private:
  QZREventProgression& progress() override { return eventProgress; }
  void ClearProgress() override { eventProgress = {}; }
  void FollowData() override;
  void ShowEventWindow() override { ShowTriviaPursuitPopup(false); }
  bool MayIntroduce() const override;

  static void ParseEcon(const EventData& economy);
  TriviaPursuitCategory* Unfinished(std::string_view category);
  void ReplaceGoneCategories();
  void ScheduleAfter(int level);
  void Inject(Categories& offer);
  Action CheckEventGoal();  // pays, and gives what shows it; empty short of the goal
  static void CollectReward();
  static void ShowTriviaPursuitRewardPopup(QZRTriviaPursuitEventPopupDisplayInfo info);
  QZRTriviaPursuitEventPopupDisplayInfo GetCommonDisplayInfo() const;

  int injectedAt_ = 0;  // the level whose offers have got one; 0: the next is still to come
};
