/*
 * Declares a live event whose state is mostly read through static getters, while the handler
 * itself supplies the event's data, the prize and the window. Calls from the event frame are
 * passed on to a few private methods, so that real and added levels, or the two buttons, take the
 * same path.
 */
#pragma once
// The wild weekend: so many levels before it ends, for one prize. The count lives in the player's
// record and goes to the server with it.

#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"

class WildWeekendHandler : public WGEventHandler {
 public:
  static constexpr std::string_view WILD_WEEKEND_EVENT_ID = "WildWordWeekend";
  static constexpr std::string_view WILD_WEEKEND_EVENT_TRACKING_ID = "Wild Weekend Complete";
  // Init starts from these and lets the event's data replace them.
  static constexpr int econ_default_levels = 50, econ_default_award = 200;
  static inline Ref<WildWeekendHandler> Instance;

  virtual bool IsAvailable();  // levels count, and the prize can be had
  virtual void SetupAndShowPopup();

  static int GetLevelsComplete();
  // Is -1 as long as no Init has stored a goal.
  static int GetLevelsTotal();
  static int SavedAwardAmount();
  static bool SavedHasSeenFirstTime();
  static bool HasCollected();
  // Stays true after the goal is met, until the prize is collected or the event expires.
  bool CheckComplete() { return IsAvailable() && GetLevelsComplete() >= GetLevelsTotal(); }
  bool ShowNewWeekendInLobby();  // Nothing calls this yet.
  GameEventRewardType getRewardType() const;
  int getRewardValue() const;  // coins; 0 for a bonus game
  DateTime GetEndDate() const { return myEvent->timeEnd; }
  std::string GetEventRemainingTime();

  void Init(const EventRecord& record) override;
  // Running Init again is fine within a run: only a new timestamp replaces the count.
  void OnDataUpdated(const EventRecord& record) override { Init(record); }
  // Completed means collected. A met goal whose prize still waits is not completed.
  bool EventCompleted() override { return HasCollected(); }
  bool IsChallengeCompleted() override { return HasCollected(); }
  bool IsRewardReadyToCollect() override;
  WonPrize Owes() override;
  // Init sets this back to 0 when a new run begins.
  ProgressStamp LastProgress() override { return {"wild_lst_prog_ts"}; }
  void OnGameSceneBegan() override;
  void OnLevelComplete(int levelsProgressed) override { GainLevelComplete(levelsProgressed); }
  void HackAddLevels(int levelsHacked) override { GainLevelComplete(levelsHacked); }
  // Sets the flag that HasCollected reads, after which IsRewardReadyToCollect is false and Owes
  // gives an empty prize.
  void MarkEventRewarded() override { SetSavedCollected(true); }
  void HandleCollectAction() override { PayWhatItOwes(); }
  void HandleAdvertisedSeen() override { SetHasSeenFirstTime(); }
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }
  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::optional<EventProgressStep> GetProgressStep() override;
  std::optional<EventProgress> GetRowBar() override;

 private:
  void OnPressed(bool inLevel);
  void GainLevelComplete(int levels);
  void SetSavedCollected(bool collected);
  static void SetHasSeenFirstTime();
};
