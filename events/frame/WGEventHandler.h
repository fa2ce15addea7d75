#pragma once
// What a live event does. Each type of event has a subclass, of which the controller makes one for
// each run and tells it what happens; it overrides only what it needs. Who wants to hear of the
// word board, or of what only one game has, also derives from one of listeners/. See
// events/README.md.
//
// A handler stands on an object of its own and so may have timers, routines and notices, which end
// with its event. Keep one in a Ref. Asking a handler may change it, so little here is const.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "events/frame/GameEventV2.h"
#include "events/frame/ProgressStamp.h"

#include <optional>

class MoldkitsFromFolder;
class WGEventButtonV2;
class WGLevelClearPopup;
struct LDQEventRewardData;
struct PurchaseModel;
struct WonPrize;

// Of an EventButtonPanel: what kind of buttons it shows, and where it stands.
enum class LayoutType { EventButton, EventProgress };
enum class DisplayContext {
  None,
  Home,
  Structure,
  Game,
  Chest,
  LevelComplete,
  EventPointGainAnimation
};

// How far the player has come, as a bar shows it.
struct EventProgress {
  float value = 0;  // 0 to 1
  std::string text;

  static EventProgress Of(int64_t done, int64_t all, std::string_view pattern = "{0}/{1}");
};

struct EventProgressStep {
  EventProgress before, after;
  std::string rewardPicture = "ui/currencies/coin";
};

class WGEventHandler : public Component {
 public:
  using Word = const std::string&;

  EventRecord myEvent;
  Action OnMyPopupWasClosed_action;  // runs once
  std::string EventType() const;     // empty before Init
  static std::string CleanTrackingName(std::string_view eventName);

  // ---- its life ----
  virtual void PreInit(const EventRecord&) {}
  virtual void Init(const EventRecord& record) { myEvent = record; }
  // After Init, what he has had of the run is marked as taken: steps on another device, or all that
  // a clock that was ahead had handed over. Who offers it there already does so first.
  void ForgetWhatWasGiven();
  // Asked after Init and at each answer of the feed; one that says no is dropped.
  virtual bool IsEventValid() { return true; }
  // After each answer of the feed or to any upload, with the record of its own run.
  virtual void OnDataUpdated(const EventRecord&) {}
  void Refresh(const EventRecord& record);  // with any record: that of another run is not for it
  // What the player has won here and not taken, or would get if he never came back to this run.
  // It is kept apart from the event with every save, and handed over once the run has ended. What
  // it doesn't name is lost then.
  virtual WonPrize Owes();
  // The server has some of it as taken on another device.
  void WasTakenElsewhere() { owed_ = true; }
  std::string run;  // its RunName, by which its prize is kept; the controller's, like the next
  void KeepWhatItOwes();
  WonPrize KeptPrize();  // what it owes, as it is kept
  // What every window does at COLLECT: Winnings::Pay, which marks it by MarkEventRewarded.
  bool PayWhatItOwes();
  // Now; for who then marks it as taken, as the next prize is won, or clears his record.
  void HandOverWhatItOwes();
  // WonPrize::once of a run's prize, or of that for one step, which is had once on all his devices.
  std::string OnceInRun(std::optional<int> step = {}) const;
  // He has that of this step, whether or not he has reached it here. Of several, the first first.
  virtual void TakeStep(int /*step*/) {}
  // What it owes is given by that window, which is open or on its way. A run that ends meanwhile
  // stays until it is taken there or the window has closed. An EventWindow says so by itself.
  void OfferIn(SceneObject* window);
  bool IsOffering();
  virtual void OnEventEnded() {}  // its run has left the feed; Dispose follows
  virtual void Dispose() {}
  virtual int UnlockLevel();
  virtual DateTime GetTimeStart();
  virtual DateTime GetTimeEnd();
  virtual TimeSpan GetTimeLeft();  // never below zero
  DateTime TimeExpire() const { return myEvent->timeExpire; }
  // Its run is over, whether or not the feed has said so: nothing more is won.
  bool IsEventExpired() const { return !myEvent || myEvent->IsOver(); }
  bool InExpireInterval() const { return IsEventExpired(); }
  bool IsEventEndedOffline() const { return IsEventExpired(); }

  // ---- how it stands ----
  virtual bool IsEventHidden() { return false; }   // no button, no row
  virtual bool EventCompleted() { return false; }  // the same
  bool IsOnShow();  // neither of them, and it lives: it has its buttons and its row
  // The feed still has its run, or there is a prize to be taken or a stake to be decided. The
  // controller tells nothing to one that does not live, except of purchases.
  bool IsAlive();
  virtual bool HasStake() { return false; }  // in a quiz or level that he has begun
  // It hears no more of levels, purchases and arrivals.
  virtual bool IsChallengeCompleted() { return false; }
  virtual bool IsRewardReadyToCollect() { return false; }
  virtual bool ActivelyPlayingGameMode() { return false; }
  // Call it after a change: buttons and lists show it, first that of the event with which the
  // player has gone on last. ShowProgress leaves them in their order.
  virtual void UpdateProgress();
  void ShowProgress();
  // What it owes was given, or the next part of that. Whoever has more to win needs this.
  virtual void MarkEventRewarded() {}
  // Its prize is paid for good: the server, and so each other device, hears of it however long that
  // takes. `facts` go along.
  void ReportRewarded(Json facts = {}) const;
  virtual void HandleCollectAction() {}
  virtual void HandleAdvertisedSeen() {}

  // ---- buttons, list and popups ----
  virtual std::string GetEventDisplayName();  // the name of its kind
  virtual std::string GetMainMenuButtonText() { return GetEventDisplayName(); }
  virtual std::string GetGameButtonText();  // what its bar says, or its name
  virtual std::string EventContentItemButtonText();
  virtual std::string GetCustomizedEventListItemTimerText() { return {}; }
  virtual SpriteRef GetEventIcon() { return nullptr; }  // none: the picture of its kind
  virtual std::string GetEventColor() { return {}; }    // none: the colour of its kind
  virtual std::optional<EventProgress> GetProgressBar() { return {}; }  // on the lobby's card
  virtual std::optional<EventProgress> GetRowBar() { return GetProgressBar(); }
  virtual void LoadEventListItemContent(MoldkitsFromFolder& loader);
  virtual int getPriorityWeight() { return 0; }        // higher first
  virtual ProgressStamp LastProgress() { return {}; }  // UpdateProgress sets it
  int LastProgressTimestamp() { return LastProgress().seconds(); }
  virtual bool IsExcludedFromGameSceneButtonOrdering() { return false; }
  virtual bool OverrideEventButton() { return false; }     // in a level it, not the list, opens
  virtual bool CanEngageWithEvent() { return true; }       // else its button in the level is grey
  virtual bool OccupiesButtonPosition() { return false; }  // with a countdown
  virtual bool ShouldShowInDailyChallenge(bool dailyChallengeState) { return !dailyChallengeState; }
  // Nothing calls this yet.
  virtual bool ShouldShowInCategories(bool categoriesState) { return categoriesState; }
  virtual bool ShowEventUI(LayoutType, DisplayContext) { return false; }
  virtual void OnMainMenuButtonPressed(bool /*connected*/) {}
  virtual void OnGameButtonPressed(bool connected) { OnMainMenuButtonPressed(connected); }
  virtual void OnMyEventPopupClosed();
  virtual bool TryShowFtux() { return false; }
  // Each day one event may open its window without being asked, to introduce itself, once a run.
  // The others wait on the lobby's card. What the player has won waits for no day. Ask last, and
  // note only then that the window was shown. None comes over a daily challenge.
  bool IsItsDay();
  virtual bool HasNews() { return false; }  // that can't wait: it comes first, and takes the day
  int LastDay() const;                      // who has waited longest for another one has the lowest
  // What the level just played adds, for WGEventProgressFlyInAwayPopup.
  virtual std::optional<EventProgressStep> GetProgressStep() { return {}; }
  // Start it on the handler, which may end before the popup does.
  virtual Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* /*eventButton*/,
                                                        WGEventButtonV2* /*eventProgressUI*/,
                                                        WGLevelClearPopup*) {
    return {};
  }

  // ---- events of points and of ranks ----
  virtual bool IsPointCollection() { return false; }
  virtual bool IsGoalCompletion() { return false; }  // Nothing calls this yet.
  virtual int PointsCollected() { return -1; }
  virtual void SetPointsCollected(int) {}
  virtual int PointsRequired() { return -1; }
  virtual int ProgressDisplayPoints() { return 0; }  // won in the level being played
  virtual const LDQEventRewardData* GetCurrentReward() { return nullptr; }
  virtual std::string GetCurrentRankText() { return {}; }  // "7", "100+"
  virtual void OnRankupFlyoutShown() {}

  // ---- what happens in every game ----
  virtual void OnGameSceneInit() {}
  virtual void OnGameSceneBegan() {}  // the time for its popups
  virtual void OnMenuLoaded() {}      // the same in the lobby
  virtual void OnWindowsStateChange(bool /*anyActiveWindows*/) {}
  virtual void OnBeforeLevelComplete(int /*levelsProgressed*/) {}
  virtual void OnLevelComplete(int /*levelsProgressed*/) {}
  // Asked after that, by word games: a window that comes within so long comes before the level's
  // card. One that waits behind the card goes with the scene.
  virtual float SecondsBeforeLevelCard() { return 0; }
  virtual void OnLevelCompleteRewarded() {}
  virtual void OnLevelCompleteRewardAnimFinished() {}
  virtual bool SupportsGoldenApples() { return false; }
  virtual void OnAppleAwarded(int /*appleAwarded*/) {}
  virtual void OnBonusGameGoldCurrencyRewardGranted() {}
  virtual void OnVideoResponse(bool /*success*/) {}
  virtual void OnProfileUpdated() {}
  virtual void OnFacebookPluginUpdate() {}
  virtual void OnProcessPurchase(PurchaseModel&) {}
  virtual void OnPurchaseCompleted(const PurchaseModel&) {}
  virtual void OnPurchaseFailure(const PurchaseModel&) {}

  // ---- in the daily challenge ----
  virtual void OnDailyChallengeInit() {}
  virtual void OnDailyChallengeLevelComplete() {}
  virtual void OnDailyChallengeRewardGranted() {}
  virtual void ResetDCProgress() {}

  // ---- what it adds to tracking ----
  virtual void AppendLevelCompleteData(Json&) {}
  virtual void AppendDailyChallengeCompleteData(Json&) {}
  virtual void AppendLeaguesRolloverData(Json&) {}
  virtual void AppendGemSpentTracking(Json&) {}
  virtual void AppendAmplitudeUserProperties(Json&) {}

  // ---- for the debug pages ----
  virtual void HackAddLevels(int /*levelsHacked*/) {}
  virtual std::string DebugGetLevel() { return "not implemented for current event"; }
  virtual std::string GetHackPanelEventData() { return "No Event Data Set For Current Event"; }

 private:
  bool HasPrize();

  std::vector<Ref<SceneObject>> windows_;
  bool owed_ = false;  // when what it owes was last kept
};
