#pragma once
// Keeps a handler for each type of event that the feed lists, and stands between them and the game:
// the game tells it what happens and asks it what to show, and never speaks to a handler itself.
// A handler that fails is logged and holds up nobody. There for the whole run.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "events/frame/GameEventV2.h"
#include "events/frame/listeners/QuizListener.h"

class Cell;
class GameLevel;
class LineWord;
class WGEventHandler;
struct EventKind;
struct Notification;
struct PurchaseModel;

class WordGameEventsController : public KestrelSingleton<WordGameEventsController> {
 public:
  static constexpr std::string_view NOTIFICATION_GAME_EVENT_CONTROLLER_UPDATE =
      "OnGameEventControllerUpdate";
  static constexpr std::string_view NOTIFICATION_GAME_EVENT_HANDLER_PROGRESS =
      "OnGameEventHandlerProgress";
  static constexpr std::string_view NOTIFICATION_PROFILE_UPDATE = "OnMyProfileUpdate";
  using Handlers = std::vector<WGEventHandler*>;
  using Word = const std::string&;

  // ---- the handlers ----
  static std::vector<EventKind> TypeLookup();
  static bool eventsDisplayable();
  static bool EventsEnabled();  // there is one to show
  Handlers currentEventHandlers() const;
  static WGEventHandler* HandlerOf(std::string_view type);  // none unless it is current
  int GetCurrentEventsCount() const;
  Handlers GetOrderedEventHandlers() const;  // those to show, the weightiest first
  WGEventHandler* GetOrderedEventHandlersByIndex(int index) const;
  // For the button in the level; with `besides`, for the one next to it.
  WGEventHandler* GetGameSceneOrderedEventHandler(bool dailyChallengeState,
                                                  const WGEventHandler* besides = nullptr) const;
  bool IsEventButtonPositionOccupied() const;  // Nothing calls this yet.
  // Only to be shown: it hears nothing, and lives as long as `owner`. None for an unknown type.
  static WGEventHandler* ForceInitNewHandlerForEvent(const EventRecord& eventV2,
                                                     SceneObject* owner);
  static void OnEventHandlerProgress();

  // ---- what happens; WGEventHandler tells when ----
  void OnGameSceneInit();
  void OnGameSceneBegan();
  void OnMenuLoaded();
  void OnWindowStateChanged(bool anyActiveWindows);
  void OnBeforeLevelComplete(int levelsProgressed);
  void OnLevelComplete(int levelsProgressed);
  void OnLevelCompletedRewarded();
  void OnLevelCompleteRewardAnimFinished();
  void OnAppleAwarded(int appleAwarded);
  void OnBonusGameGoldCurrencyRewardGranted();
  void OnProcessPurchase(PurchaseModel& purchase);
  void OnPurchaseCompleted(const PurchaseModel& purchase);
  void OnPurchaseFailure(const PurchaseModel& purchase);

  void OnWordRegionLoaded();
  void OnPreprocessPlayerTurn(bool hintUsage, Word wordEntered, LineWord* lineWord, Cell* cell);
  void OnValidWordSubmitted(Word word, bool extra);
  void OnInvalidWordSubmitted();
  void BreakWordStreak();
  void OnAnyHintUsed(bool wasFree);
  void OnSubmitWordWithHints(Word word);
  void OnHintIncompleteWord(Word word, Cell& hintedCell);
  void OnHintForceEventLineWord(const std::vector<Ref<LineWord>>& lines, LineWord*& word,
                                bool isPickerHint);

  void OnDailyChallengeInit();
  void OnDailyChallengeLevelComplete();
  void OnDailyChallengeRewardGranted();
  void ResetDCProgress();
  void OnEventCategorySelected(QZRCategorySelectionInfo& category);
  void OnCategoryComplete();
  void OnForestComplete(int levelsProgressed);
  void OnNewForestShown();
  void OnForestUpdated();

  // ---- what the game asks ----
  bool ActivelyPlayingEventGameMode();
  bool TryShowFtux();
  float SecondsBeforeLevelCard();
  std::shared_ptr<GameLevel> checkEventForGameLevel(const GameLevel& refLevel);
  std::vector<int> GetMovingItemsIndices();
  QuizListener::Categories GetEventsRegisteredCategories(QuizListener::Categories categories);
  std::shared_ptr<QZRQuizProgress> GetEventQuiz(QZRSubCategoryData& data);
  WGWindow* OnQZRQuestionStart(QZRQuizProgress& progress);

  // ---- tracking ----
  static void InjectEventsTrackingData(Json& data, bool onlyTrackEnabledEvents);
  void AppendLevelCompleteData(Json& curData);
  void AppendDailyChallengeCompleteData(Json& curData);
  void AppendLeaguesRolloverData(Json& curData);
  void InjectGemSpentTrackingInfo(Json& trackingData);
  void AppendAmplitudeUserProperties(Json& globals);

  // ---- for the debug pages ----
  void HackAddLevels(int levelsHacked);
  std::string DebugGetLevel() const;
  void QAHACK_ToggleSingleEvent();
  std::string QAHACK_CurrentSingleEventTypeKey() const;
  Handlers QAHACK_GetAllEventHandlers() const { return currentEventHandlers(); }

  // ---- notices ----
  void OnGameEventDataReceived();
  void OnGameEventDataPutResponse();
  void OnMyProfileUpdate();
  void OnVideoResponse(Notification& notif);
  void OnFacebookPluginUpdate();
  void OnMysteryChestCollected();
  void OnSpinStarted();
  void OnSpinEnded();
  void OnReelStopped(Notification& notif);
  void OnAllReelsStopped();
  void OnSpinAmountUpdate();
  void OnSpinBetUpdate();

 protected:
  void InitKestrelSingleton() override;

 private:
  // Buyers are the open ones, also after their end: the store may take longer than the event.
  enum Audience { kAll, kOpen, kBuyers, kGolden, kDaily, kOpenEvenIfLocked };

  static bool Open();  // this game has events, and the player has unlocked them
  WGEventHandler* Find(std::string_view type) const;
  bool IsListed(const WGEventHandler& handler) const;  // its run, by the feed
  void EndFinishedRuns();
  void AwaitLast();
  void KeepAllThatIsOwed();
  void Create(const EventRecord& record);
  void Drop(WGEventHandler* handler);
  bool Refresh(const EventRecord& record);

  // Those of the audience that are such a Listener, or a WGEventHandler for all.
  template <class Listener, class F>
  void ForEach(Audience audience, F&& visit);
  template <class Listener, class... Takes, class... Args>
  void Tell(Audience audience, void (Listener::*hook)(Takes...), Args&&... args);
  template <class Listener, class T, class... Takes, class... Args>
  T AskUntilAnswered(T (Listener::*hook)(Takes...), Args&&... args);

  std::vector<Ref<WGEventHandler>> _currentEventHandlers;  // in the order of their making
  bool isWordRegionLoaded = false;
  int QAHACK_SingleEventKeyIndex = -1;
};
