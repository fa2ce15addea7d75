/*
 * Makes, refreshes and ends the handlers of live events as the feed's answers come in, and picks
 * which of them to show. OnGameEventDataReceived is the main path: finished runs end first, then
 * each record refreshes the handler of its type or gets a new one, and last those that are won or
 * no longer valid are dropped. What a handler owes is put into Winnings before it goes. Ask and
 * Guard::Run stand between this class and handlers that may fail. Loops in which handlers may come
 * or go walk a copy of _currentEventHandlers.
 */
#include "events/frame/WordGameEventsController.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/purchases/PurchasesHandler.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EarnedBetweenRuns.h"
#include "events/frame/kit/RunResult.h"
#include "events/frame/listeners/BoardListener.h"

#include <algorithm>

// InitKestrelSingleton gives the notification centre these same names as text, so a new or renamed
// notice has to be changed in both places.
DESCRIBE(WordGameEventsController, Component) {
  FUNCTIONS(OnGameEventDataReceived, OnGameEventDataPutResponse, OnMyProfileUpdate, OnVideoResponse,
            OnFacebookPluginUpdate, OnMysteryChestCollected, OnSpinStarted, OnSpinEnded,
            OnReelStopped, OnAllReelsStopped, OnSpinAmountUpdate, OnSpinBetUpdate);
}
static const SceneManager<WordGameEventsController> wordGameEventsManager(
    kAllGames, "WordGameEventsController", SceneType::Bootstrap, 71);

// In a game without events the object stays, but registers for nothing.
void WordGameEventsController::InitKestrelSingleton() {
  object()->Survive();
  if (!MetaGame().supportsEvents()) return;
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  notices.AddObserver(this,
                      {"OnGameEventDataReceived", "OnGameEventDataPutResponse", "OnMyProfileUpdate",
                       "OnVideoResponse", "OnFacebookPluginUpdate", "OnMysteryChestCollected"});
  if (MetaGame().supportsSpins()) {
    notices.AddObserver(this, {"OnSpinStarted", "OnSpinEnded", "OnReelStopped", "OnAllReelsStopped",
                               "OnSpinAmountUpdate", "OnSpinBetUpdate"});
  }
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &WordGameEventsController::OnAppleAwarded);
  PurchasesHandler::OnProcessPurchase.Add(this, &WordGameEventsController::OnProcessPurchase);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &WordGameEventsController::OnPurchaseCompleted);
  PurchasesHandler::OnPurchaseFailure.Add(this, &WordGameEventsController::OnPurchaseFailure);
  Settings::saving.Add(this, &WordGameEventsController::KeepAllThatIsOwed);
}

std::vector<EventKind> WordGameEventsController::TypeLookup() {
  return EventKinds::All();
}

bool WordGameEventsController::eventsDisplayable() {
  return MetaGame().isEventsDisplayable();
}

// While this is false the feed's answers change nothing: handlers that are there stay as they are,
// and none is made, refreshed or ended by them.
bool WordGameEventsController::Open() {
  return MetaGame().supportsEvents() && eventsDisplayable();
}

// `otherwise` stands for the answer of a handler that fails.
template <class T>
static T Ask(WGEventHandler* handler, T (WGEventHandler::*question)(), T otherwise = {}) {
  // The answer is assigned last, so a handler that fails on the way leaves `otherwise` as it came:
  // false for a yes or no, 0 for a number.
  Guard::Run(handler, [&] { otherwise = (handler->*question)(); });
  return otherwise;
}

// ---- how handlers come and go ----

// A copy: what a handler does may change the feed's own list.
static std::vector<EventRecord> AllRecords() {
  // Without a feed the list is empty, which IsListed reads as every run having ended.
  const auto* const feed = GameEventsManager::Instance();
  return feed ? feed->eventList : std::vector<EventRecord>();
}

// Of each type one run at a time: the feed keeps one that is over until it expires, which may be
// after the next has begun.
static bool GivesWay(const EventRecord& run) {
  // A run that ended on day 7 and expires on day 10 gives way on day 8 if the next of its type is
  // running by then. If the next is only announced, the old one stays until it expires.
  return run->IsOver() && std::ranges::any_of(AllRecords(), [&](const EventRecord& next) {
           return next->type == run->type && next->timeStart > run->timeStart &&
                  next->GetPhase() == GameEventV2::Phase::Running && !next->IsOver();
         });
}

static std::vector<EventRecord> Records() {
  std::vector<EventRecord> records = AllRecords();
  std::erase_if(records, GivesWay);
  return records;
}

// So that a prize outlives its run, also one that ends while the game is closed.
static void KeepWhatIsOwed(WGEventHandler* handler) {
  Guard::Run(handler, [handler] { handler->KeepWhatItOwes(); });
}

void WordGameEventsController::KeepAllThatIsOwed() {
  // A copy, because keeping a prize runs the handler's own code, which may change the list.
  for (WGEventHandler* const handler : std::vector(_currentEventHandlers))
    if (handler) KeepWhatIsOwed(handler);
}

// A clock that was ahead may have ended the run: then its one prize was handed over. That for how
// it ends lets it go on.
static bool IsWon(const GameEventV2& record) {
  const std::string run = record.RunName(), left = Winnings::CameAlong(RunResult::Once(run));
  // How it has ended came along from another device, and the notice gives that prize.
  if (record.IsOver() && (Winnings::Find(left) || Winnings::given.Has(left))) return true;
  // That something was given is not enough: Winnings must know the run itself or, once it is over,
  // its result. If it knows only the result while the run goes on, the answer is no; the handler
  // is then made, and ForgetWhatWasGiven clears the mark.
  return (Winnings::given.Has(run) || Winnings::given.Has(Winnings::CameAlong(run))) &&
         (Winnings::Knows(run) || (record.IsOver() && Winnings::Knows(RunResult::Once(run))));
}

// The run is over, and its record may still owe the prize.
static void HandOverLast(const std::string& run) {
  // With this mark KeepWhatItOwes leaves the run alone, so a record that still owes the prize
  // doesn't get it kept a second time. A run for which nothing is kept gets no mark.
  if (Winnings::Find(run)) Winnings::given.Add(run);
  Winnings::HandOver(run);
}

void WordGameEventsController::OnGameEventDataReceived() {
  if (!Open()) return;
  EndFinishedRuns();
  // Refresh goes by type, so a handler that still waits with the prize of an old run also holds
  // back the next run of its type.
  for (const EventRecord& record : Records())
    if (!Refresh(record)) Create(record);
  // New handlers are asked here as well as the refreshed ones, since an answer can have made a run
  // won or invalid. One that is only invalid has its prize kept but not handed over; that is done
  // for a won run alone. Keeping comes before Drop, which destroys the handler.
  for (WGEventHandler* const handler : std::vector(_currentEventHandlers)) {
    const bool isWon = IsWon(*handler->myEvent);
    if (!isWon && Ask(handler, &WGEventHandler::IsEventValid)) continue;
    KeepWhatIsOwed(handler);
    if (isWon) HandOverLast(handler->run);  // what he has won here on top
    Drop(handler);
  }
  if (!_currentEventHandlers.empty())
    NotificationCenter::DefaultCenter()->PostNotification(
        this, NOTIFICATION_GAME_EVENT_CONTROLLER_UPDATE);
}

// By run and not by type, so that the next run of a type doesn't keep the old handler. A run that
// gives way counts as not listed, though the feed still has it.
bool WordGameEventsController::IsListed(const WGEventHandler& handler) const {
  return std::ranges::count(Records(), handler.run, &GameEventV2::RunName) > 0;
}

// A window still gives its prize, or a quiz that has begun decides about one.
static bool IsAwaited(WGEventHandler* handler) {
  // A handler that fails at both questions counts as not awaited, and so can't hold up the end of
  // its run for good.
  return Ask(handler, &WGEventHandler::IsOffering) || Ask(handler, &WGEventHandler::HasStake);
}

// Before any is made, so that the next run of a type gets a new handler at once.
void WordGameEventsController::EndFinishedRuns() {
  for (WGEventHandler* const handler : std::vector(_currentEventHandlers)) {
    if (IsListed(*handler)) continue;
    // An awaited handler keeps its place until the timer finds that nobody waits any more; then
    // all of this runs again.
    if (IsAwaited(handler)) {
      AwaitLast();
      continue;
    }
    // Kept first, because HandOverLast deals only with what is kept. OnEventEnded has a guard of
    // its own, so that it and Drop still follow if the prize fails.
    Guard::Run(handler, [handler] {
      handler->KeepWhatItOwes();
      HandOverLast(handler->run);
    });
    Guard::Run(handler, [handler] { handler->OnEventEnded(); });
    Drop(handler);
  }
  // All records, since Records leaves out just those that give way. Runs that still have a handler
  // are passed over: their prize is with a window or a quiz.
  for (const EventRecord& record : AllRecords())
    if ((GivesWay(record) || IsWon(*record)) &&
        std::ranges::count(_currentEventHandlers, record->RunName(), &WGEventHandler::run) == 0)
      HandOverLast(record->RunName());  // it was over while the game was closed
}

// The player collects where he sees his prize, and then the next run may begin.
void WordGameEventsController::AwaitLast() {
  // One timer for all who are awaited: it looks twice a second and goes on as long as one of them
  // is left.
  Every(0.5f, "last", [this] {
    for (WGEventHandler* const handler : std::vector(_currentEventHandlers))
      if (!IsListed(*handler) && IsAwaited(handler)) return;
    // Cancelled before the answer is worked through again, for that may find a new one to await
    // and start the timer under the same name.
    CancelTimer("last");
    OnGameEventDataReceived();
  });
}

// The object is named after the type, and Find goes by that name. The run is set here, before
// PreInit and Init, so that these can already use OnceInRun.
static WGEventHandler* Make(const EventKind& kind, const EventRecord& record, SceneObject* owner) {
  WGEventHandler* const handler = kind.addHandler(*SceneObject::Make(record->type, owner));
  handler->run = record->RunName();
  return handler;
}

// A handler joins the list only after it has begun and found itself valid. Until then Find doesn't
// see it, and a refused one is destroyed without Dispose.
void WordGameEventsController::Create(const EventRecord& record) {
  const EventKind* const kind = EventKinds::Find(record->type);
  if (!kind) return Log::Warning("no type declared for event of " + record->type);
  if (!GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), record->minPlayerLevel))
    return Log::Warning("player level not met for event: " + record->type);

  WGEventHandler* const handler = Make(*kind, record, object());
  // IsWon comes first, so that a run whose prize was had never reaches PreInit. ForgetWhatWasGiven
  // needs the state that Init has loaded, and must precede KeepWhatIsOwed, or what was given would
  // be kept as owed once more.
  const bool began = !IsWon(*record) && Guard::Run(handler, [&] {
    handler->PreInit(record);
    handler->Init(record);
    handler->ForgetWhatWasGiven();
  });
  // An Init of a subclass may not set it, or may not have run at all. The code here follows
  // myEvent without a check, so each handler gets one.
  if (!handler->myEvent) handler->myEvent = record;
  // Before the question of validity, so that a prize is kept even where the handler is then
  // refused.
  if (began) KeepWhatIsOwed(handler);
  if (!began || !Ask(handler, &WGEventHandler::IsEventValid)) {
    handler->object()->DestroyNow();
    return Log::Warning("InValidated By Handler " + record->type);
  }

  _currentEventHandlers.emplace_back(handler);
  Guard::Run(handler, [handler] { EarnedBetweenRuns::GiveTo(*handler); });
  // The word region was loaded before this handler existed, so it is told now what it has missed.
  if (auto* const listener = As<BoardListener>(handler); listener && isWordRegionLoaded)
    Guard::Run(handler, [listener] { listener->OnWordRegionLoaded(); });
  if (kind->appleRefreshSeconds > 0) {
    // An award of 0 tells of no new apples; it only has the handlers look again.
    OnAppleAwarded(0);
    Every(kind->appleRefreshSeconds, "leaderboard", [this] { OnAppleAwarded(0); });
  }
}

// Dispose runs while the handler is still listed and its object whole; the list lets go of it
// before the object is destroyed, so that no entry outlives it.
void WordGameEventsController::Drop(WGEventHandler* handler) {
  Guard::Run(handler, [handler] { handler->Dispose(); });
  std::erase_if(_currentEventHandlers, [handler](const auto& h) { return h.get() == handler; });
  handler->object()->DestroyNow();
  // The index counts places in the list, which have just shifted, so the single event is given up
  // and all are shown.
  QAHACK_SingleEventKeyIndex = -1;
}

// False when its type has no handler. That of another run waits until its prize is taken.
bool WordGameEventsController::Refresh(const EventRecord& record) {
  // The answer tells whether there is a handler, not whether it took the record: one that fails or
  // belongs to another run still counts, and no second one is made beside it.
  WGEventHandler* const handler = Find(record->type);
  if (handler) Guard::Run(handler, [&] { handler->Refresh(record); });
  return handler;
}

// An upload's answer only refreshes; making and ending runs is left to OnGameEventDataReceived.
void WordGameEventsController::OnGameEventDataPutResponse() {
  if (!Open()) return;
  for (const EventRecord& record : Records()) Refresh(record);
}

void WordGameEventsController::OnMyProfileUpdate() {
  if (!Open()) return;
  for (const EventRecord& record : Records())
    if (WGEventHandler* const handler = Find(record->type))
      Guard::Run(handler, [handler] { handler->OnProfileUpdated(); });
}

// For a handler outside the list: it stands under the given owner, and neither the feed's answers
// nor Find reach it. It gets Init alone, without PreInit, the marks of earlier prizes or the
// question of validity. Null if the type is unknown or Init fails.
WGEventHandler* WordGameEventsController::ForceInitNewHandlerForEvent(const EventRecord& eventV2,
                                                                      SceneObject* owner) {
  const EventKind* const kind = EventKinds::Find(eventV2->type);
  if (!kind) return nullptr;
  WGEventHandler* const handler = Make(*kind, eventV2, owner);
  if (Guard::Run(handler, [&] { handler->Init(eventV2); })) return handler;
  handler->object()->DestroyNow();
  return nullptr;
}

// Static and without a sender, so handlers can call it whether or not there is a controller.
void WordGameEventsController::OnEventHandlerProgress() {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr,
                                                        NOTIFICATION_GAME_EVENT_HANDLER_PROGRESS);
}

// ---- which to show ----

WGEventHandler* WordGameEventsController::Find(std::string_view type) const {
  for (WGEventHandler* const handler : _currentEventHandlers)
    if (handler->name() == type) return handler;
  return nullptr;
}

WGEventHandler* WordGameEventsController::HandlerOf(std::string_view type) {
  return Instance() ? Instance()->Find(type) : nullptr;
}

WordGameEventsController::Handlers WordGameEventsController::currentEventHandlers() const {
  // The index is in range because the toggle wraps at the size of the list and Drop resets it.
  // Counting and ordering start from here, so one chosen event narrows them all; the feed's
  // answers go by the full list.
  if (QAHACK_SingleEventKeyIndex >= 0) return {_currentEventHandlers[QAHACK_SingleEventKeyIndex]};
  return {_currentEventHandlers.begin(), _currentEventHandlers.end()};
}

static bool Shows(WGEventHandler* handler) {
  return Ask(handler, &WGEventHandler::IsOnShow);
}

bool WordGameEventsController::EventsEnabled() {
  return Instance() && Open() && Instance()->GetCurrentEventsCount() > 0;
}

int WordGameEventsController::GetCurrentEventsCount() const {
  return static_cast<int>(std::ranges::count_if(currentEventHandlers(), [](WGEventHandler* h) {
    return Ask(h, &WGEventHandler::IsEventValid) && Shows(h);
  }));
}

// Each is asked once: an answer may differ the next time.
static WordGameEventsController::Handlers Sorted(const WordGameEventsController::Handlers& handlers,
                                                 auto keyOf) {
  // Each key carries its place in the list, so equal keys stay in order: keys 5, 3, 3 are sorted
  // as (3,1), (3,2), (5,0).
  std::vector<std::pair<decltype(keyOf(nullptr)), size_t>> keys;
  for (size_t i = 0; i < handlers.size(); ++i) keys.emplace_back(keyOf(handlers[i]), i);
  std::ranges::sort(keys);
  WordGameEventsController::Handlers sorted;
  for (const auto& [key, index] : keys) sorted.push_back(handlers[index]);
  return sorted;
}

WordGameEventsController::Handlers WordGameEventsController::GetOrderedEventHandlers() const {
  Handlers shown = currentEventHandlers();
  std::erase_if(shown, [](WGEventHandler* handler) { return !Shows(handler); });
  return Sorted(shown, [](WGEventHandler* handler) {
    // Pairs sort upwards, so the weight is negated to bring the higher first: 10 becomes -10 and
    // comes before 0. Of equal weights the event that ends sooner leads. In 64 bits even the
    // lowest int can be negated.
    return std::pair(-int64_t{Ask(handler, &WGEventHandler::getPriorityWeight)},
                     Ask(handler, &WGEventHandler::GetTimeEnd));
  });
}

// The order is worked out anew at each call, and an index outside it gives null.
WGEventHandler* WordGameEventsController::GetOrderedEventHandlersByIndex(int index) const {
  const Handlers ordered = GetOrderedEventHandlers();
  return index >= 0 && index < std::ssize(ordered) ? ordered[index] : nullptr;
}

WGEventHandler* WordGameEventsController::GetGameSceneOrderedEventHandler(
    bool dailyChallengeState, const WGEventHandler* besides) const {
  Handlers shown = currentEventHandlers();
  std::erase_if(shown, [&](WGEventHandler* handler) {
    return handler == besides || !Shows(handler) ||
           !handler->ShouldShowInDailyChallenge(dailyChallengeState);
  });
  // The order of these names is the order of rank. The number beside one is compared only within
  // the same claim, so stamps and end times never meet. Of two played lately, stamps 100 and 200
  // become -100 and -200, and the later goes first. One left out of this ordering ranks by its
  // end, however lately it was played.
  enum Claim { kRewardWaits, kPlayedLately, kEndsSoon };
  const Handlers sorted = Sorted(shown, [](WGEventHandler* handler) -> std::pair<Claim, int64_t> {
    if (Ask(handler, &WGEventHandler::IsRewardReadyToCollect)) return {kRewardWaits, 0};
    const int64_t stamp = Ask(handler, &WGEventHandler::LastProgressTimestamp);
    if (stamp != 0 && !Ask(handler, &WGEventHandler::IsExcludedFromGameSceneButtonOrdering))
      return {kPlayedLately, -stamp};
    return {kEndsSoon, Ask(handler, &WGEventHandler::GetTimeEnd).ticks()};
  });
  return sorted.empty() ? nullptr : sorted.front();
}

// There is room for one countdown beside the button.
bool WordGameEventsController::IsEventButtonPositionOccupied() const {
  return std::ranges::count_if(currentEventHandlers(), [](WGEventHandler* handler) {
           return Ask(handler, &WGEventHandler::OccupiesButtonPosition);
         }) > 1;
}

// ---- tracking and debugging ----

void WordGameEventsController::InjectEventsTrackingData(Json& data, bool onlyTrackEnabledEvents) {
  const std::vector<EventRecord> records = Records();
  for (const EventKind& kind : TypeLookup()) {
    const std::string name = WGEventHandler::CleanTrackingName(kind.type);
    const std::string property = Format("EA {0}", name);
    // Two types may share a tracking name; the first keeps its value, and so does what the caller
    // had put in.
    if (data.Has(property)) {
      Log::Error(Format(
          "WordGameEventsController:InjectEventsTrackingData, property with name {0} alrady exist",
          name));
      continue;
    }
    // Looked up by the type and not by the tracking name, which may differ. A type without a
    // record is written as false, or left out if only enabled events are wanted.
    const auto record = std::ranges::find(records, kind.type, &GameEventV2::type);
    if (record != records.end())
      data.Set(property, !(*record)->inExpireInterval);
    else if (!onlyTrackEnabledEvents)
      data.Set(property, false);
  }
}

std::string WordGameEventsController::DebugGetLevel() const {
  if (!MetaGame().supportsEvents()) return "not supported for this game";
  if (!eventsDisplayable()) return "level too low for events";
  const Handlers handlers = currentEventHandlers();
  return handlers.empty() ? "no current event!" : handlers.front()->DebugGetLevel();
}

void WordGameEventsController::QAHACK_ToggleSingleEvent() {
  // With two handlers the index goes from -1 to 0, 1 and back to -1, which stands for all. With
  // none it stays at -1.
  if (++QAHACK_SingleEventKeyIndex >= std::ssize(_currentEventHandlers))
    QAHACK_SingleEventKeyIndex = -1;
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        NOTIFICATION_GAME_EVENT_CONTROLLER_UPDATE);
}

std::string WordGameEventsController::QAHACK_CurrentSingleEventTypeKey() const {
  // With an event chosen the list holds just that one, so the first is the right one.
  return QAHACK_SingleEventKeyIndex < 0 ? "ALL EVENTS" : currentEventHandlers()[0]->EventType();
}
