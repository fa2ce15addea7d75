#pragma once
// On The Trail: each day has a goal of levels and a reward of golden currency. A day that ends
// below its goal breaks the wagon, and no level counts until coins have fixed it.

#include "events/frame/WGEventHandler.h"
#include "events/trail/OnTheTrailEvent.h"
#include "events/trail/OnTheTrailEventProgress.h"

class EventData;

struct OnTheTrailEventEcon {
  std::vector<int> Goals{10, 15, 20, 25, 30}, Rewards{50, 100, 250, 500, 1000};
  int FixPrice = 80;
  int SecondsPerDay = 86400;
};

class OnTheTrailEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view ON_THE_TRAIL_EVENT_ID = "OnTheTrail";
  static inline Ref<OnTheTrailEventHandler> Instance;

  OnTheTrailEventEcon Econ;
  OnTheTrailEventProgress eventProgress;

  void RefreshEventData(const Json& data);
  void RefreshLatestProgress(int day);
  int GetCurrentDay() const;  // from 1 to the last
  int GetEventDurationInDays() const;
  TimeSpan GetTimeLeftUntilEndOfDay(int day) const;

  void OnEventButtonPressed();
  void CollectReward();
  bool FixWagon();  // false: too few coins

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  WonPrize Owes() override;
  void MarkEventRewarded() override;  // of the day
  void TakeStep(int day) override;
  bool EventCompleted() override;
  bool IsChallengeCompleted() override { return EventCompleted(); }
  bool IsRewardReadyToCollect() override;
  ProgressStamp LastProgress() override { return {eventProgress.LastProgressTimestamp}; }
  bool HasNews() override;  // that the wagon broke
  void OnGameSceneInit() override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }
  std::string GetEventDisplayName() override { return GetEventNameLoc(); }
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return GetTodaysProgressText(); }
  std::string GetCustomizedEventListItemTimerText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void LoadEventListItemContent(MoldkitsFromFolder& loader) override;

 private:
  void OnPressed(bool inLevel);
  void ParseEventEcon(const EventData& economy);
  void UpdateRewardStatusToServer() { ReportRewarded(); }
  const OnTheTrailDayProgress& ShownDay() const;
  int GoalOf(const OnTheTrailDayProgress& day) const;
  template <class Parameters>
  Parameters Today() const;
  void ShowOnTheTrailPopup(const OnTheTrailEvent::PopupUIParameters_Basic& param);
  static std::string GetEventNameLoc();
  std::string GetTodaysProgressText() const;
};
