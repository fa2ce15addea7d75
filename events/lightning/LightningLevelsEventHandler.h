#pragma once
// Lightning levels: every few levels one is struck and carries a countdown. Those finished in time
// count towards a prize. LightningLevelsUIController shows the countdown, and pauses it.

#include "app/SceneType.h"
#include "events/lightning/LightningHandlerBase.h"
#include "events/lightning/LightningLevelsProgress.h"

class WGLightningLevelsPopup;

struct LightningLevelsEcon {
  int Reward = 200;
  GameEventRewardType RewardType = GameEventRewardType::Coins;
  int RequiredLevels = 10;
  int IntervalMin = 3, IntervalMax = 7;  // ordinary levels between two struck ones
  int SecondsPerWord = 15;
};

class LightningLevelsEventHandler : public LightningHandlerBase {
 public:
  static constexpr std::string_view LIGHTNING_LEVELS_EVENT_ID = "LightningLevels";
  static inline Ref<LightningLevelsEventHandler> Instance;

  int CacheOverallEventProgress = 0;  // the count that the player has been shown
  LightningLevelsEcon Econ;
  LightningLevelsEventPrgress eventProgress;
  LightningLevelsLevelProgress levelProgress;

  static LightningLevelsEcon ParseEventEcon(const Json& data);
  virtual LightningLevelsEventPrgress& EventProgress() { return eventProgress; }
  virtual LightningLevelsLevelProgress& LevelProgress() { return levelProgress; }
  virtual std::string GetLightningEventProgress(bool spaced);
  virtual float GetEventProgressValue();
  virtual std::string GetLightningEventNameLoc();
  EventReward GetRewardInfo() override { return {Econ.RewardType, Econ.Reward}; }
  std::string_view RewardSource() const override { return "Lightning Levels Event Reward"; }

  // ---- the struck level ----
  virtual bool IsReady();   // the next level to start is struck
  bool HasNews() override;  // that it strikes for the first time, which explains itself
  virtual bool IsPlayingLightningLevel();
  virtual bool IsLightningValidAndSuccess();  // that, and time is left
  bool IsLightningStrikenLevel() const { return levelProgress.IsLightningStriken; }
  bool IsLightningPeriod() { return IsLightningValidAndSuccess(); }

  // ---- its countdown ----
  virtual TimeSpan GetLightningElapsed();  // what is left of it; below zero when it has run out
  virtual void StartTimer();
  virtual void PauseTimer();  // what is paused or has run out stays as it is
  virtual void ResumeTimer();
  virtual void ResetTimer();
  bool IsTimerPaused() const { return timerPaused_; }

  // ---- windows ----
  virtual void ShowLightningPopup();
  virtual void ShowLightningProgressInGamePopup();  // Nothing calls this yet.
  bool HasValidQueuedWindows() const;
  // The countdown stands in the event's place on the board, not above it.
  virtual bool countsOnBoard() const { return false; }

  // ---- from the frame ----
  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  void OnMenuLoaded() override;  // offers a prize that was not taken yet
  void OnGameSceneInit() override;
  void OnWindowsStateChange(bool anyActiveWindows) override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnPressed(bool inLevel) override;
  void MarkEventRewarded() override;
  bool EventCompleted() override { return eventProgress.Rewarded; }
  ProgressStamp LastProgress() override { return {eventProgress.LastProgressTimeStamp}; }
  int PointsCollected() override { return eventProgress.CompletedCount; }
  int PointsRequired() override { return Econ.RequiredLevels; }
  bool OccupiesButtonPosition() override { return IsLightningPeriod(); }
  std::string GetEventDisplayName() override { return GetLightningEventNameLoc(); }
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return GetLightningEventProgress(false); }
  bool ShowEventUI(LayoutType layoutType, DisplayContext context) override;
  std::optional<EventProgressStep> GetProgressStep() override;
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                WGEventButtonV2* eventProgressUI,
                                                WGLevelClearPopup* popup) override;
  void AppendLevelCompleteData(Json& facts) override;

 protected:
  virtual void RefreshEventData(const Json& data);
  virtual void ResetInterval();
  virtual void ShowLightningUI();
  virtual void ExecuteLevelCompleteSuccessAction();
  void UpdateRewardStatus() { ReportRewarded(); }

  bool isLevelClearSuccessful = false;  // until the win has flown to the event's button

 private:
  bool MayStrikeHere();
  void Strike();
  void OnSceneLoaded(SceneType scene);
  Routine ShowWin(Ref<WGEventButtonV2> eventButton, Ref<WGEventButtonV2> eventProgressUI);
  void TakeShownWin();

  SceneType previousScene = SceneType::Bootstrap;
  bool timerPaused_ = false;
  Ref<WGLightningLevelsPopup> popup_;
};
