/*
 * Gives live events their common behaviour: progress bars, names and rows for lists, the daily
 * turn to open a window, and the care of prizes. Owes tells what a run still has to give;
 * KeepWhatItOwes copies that to Winnings, PayWhatItOwes and HandOverWhatItOwes pass it on, and
 * ForgetWhatWasGiven marks in a fresh handler what was had before. These go by `run`, so it must
 * be set before they are called.
 */
#include "events/frame/WGEventHandler.h"

#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Turns.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/RunResult.h"
#include "events/frame/list/EventListItemContent.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <set>

DESCRIBE(WGEventHandler, Component) {}

EventProgress EventProgress::Of(int64_t done, int64_t all, std::string_view pattern) {
  // 3 of 12 gives 0.25, and 15 of 12 a full bar, though the text still gets the 15. With nothing
  // to reach, the bar is empty.
  const double share = all > 0 ? static_cast<double>(done) / all : 0;
  return {static_cast<float>(std::clamp(share, 0., 1.)),
          Format(pattern, AmountText(done), AmountText(all))};
}

std::string WGEventHandler::EventType() const {
  return myEvent ? myEvent->type : "";
}

std::string WGEventHandler::CleanTrackingName(std::string_view eventName) {
  const EventKind* const kind = EventKinds::Find(eventName);
  return std::string(kind && !kind->trackingName.empty() ? kind->trackingName : eventName);
}

// myEvent is replaced before OnDataUpdated, so that the times and levels asked for in there
// already come from the new record.
void WGEventHandler::Refresh(const EventRecord& record) {
  if (record->RunName() != run) return;
  const Deeds::TimePasses noDeed;
  myEvent = record;  // the feed may have a new one
  OnDataUpdated(record);
}

int WGEventHandler::UnlockLevel() {
  return std::max(myEvent->minPlayerLevel, App::getGameEcon()->events_unlockLevel);
}

DateTime WGEventHandler::GetTimeStart() {
  return myEvent->timeStart;
}

DateTime WGEventHandler::GetTimeEnd() {
  return myEvent->timeEnd;
}

TimeSpan WGEventHandler::GetTimeLeft() {
  return std::max(GetTimeEnd() - DateTimeCheat::UtcNow(), TimeSpan());
}

bool WGEventHandler::IsOnShow() {
  return !EventCompleted() && !IsEventHidden() && IsAlive();
}

// A handler is there until the feed's next answer, which never comes to a player offline.
bool WGEventHandler::IsAlive() {
  return myEvent->timeExpire >= DateTimeCheat::UtcNow() || HasStake() || HasPrize();
}

bool WGEventHandler::HasPrize() {
  return IsRewardReadyToCollect() || !Owes().things.empty();
}

WonPrize WGEventHandler::Owes() {
  return {};
}

// Step 3 of run R gives "R 3". ForgetWhatWasGiven takes the number out of this form again, so the
// two must change together.
std::string WGEventHandler::OnceInRun(std::optional<int> step) const {
  return step ? Concat(run, " ", *step) : run;
}

// A kept prize goes only because it was given, or because the run whose result it is goes on. That
// an event knows of none may also mean that the server hasn't told it yet how the run went.
void WGEventHandler::KeepWhatItOwes() {
  if (Winnings::given.Has(run)) return;  // see ForgetWhatWasGiven
  const WonPrize prize = KeptPrize();
  // Owed at the last call and not now means that it was given in between, and so MarkHad follows.
  // WasTakenElsewhere sets the same flag to get there.
  const bool owedBefore = std::exchange(owed_, !prize.things.empty());
  const bool goesOn = prize.once == RunResult::Once(run) && !IsEventExpired();
  if (owed_)
    Winnings::Keep(prize, this);
  else if (owedBefore || goesOn)
    Winnings::MarkHad(run);
  else if (const std::optional<WonPrize> kept = Winnings::Find(run))
    Winnings::Keep(*kept, this);  // no notice gives it while the event may still offer it
}

WonPrize WGEventHandler::KeptPrize() {
  WonPrize prize = Owes();
  prize.id = run;
  prize.wonIn = GetEventDisplayName();
  prize.offeredUntil = myEvent->timeExpire;
  if (prize.once == RunResult::Once(run)) prize.openUntil = myEvent->timeEnd;
  return prize;
}

// HandOver is told only the run, so what is owed now must be kept under it first. With owed_
// cleared, the next call of KeepWhatItOwes doesn't take the change for a prize that was given.
void WGEventHandler::HandOverWhatItOwes() {
  KeepWhatItOwes();
  Winnings::HandOver(run);
  owed_ = false;
}

bool WGEventHandler::PayWhatItOwes() {
  return Winnings::Pay(KeptPrize(), {this, &WGEventHandler::MarkEventRewarded});
}

void WGEventHandler::ForgetWhatWasGiven() {
  // A set, since the ledger and the waiting prizes may name the same step, and because TakeStep
  // needs them in rising order.
  std::set<int> steps;
  const std::string begins = run + " ";
  for (const Json& known : {Ledger::Had(begins), Winnings::Waiting(run)})
    for (const auto& [once, amounts] : known.Members())
      if (int step; once.starts_with(begins) && FromText(once.substr(begins.size()), step))
        steps.insert(step);
  for (const int step : steps) TakeStep(step);
  if (!Winnings::given.Has(run)) return;
  WonPrize before;
  // Several prizes may be owed one after the other, and each mark may bring up the next. It ends
  // when nothing is owed, when a prize has steps, which were taken above, or when a mark has
  // changed nothing, as with a MarkEventRewarded that isn't overridden.
  for (WonPrize owed = Owes(); owed.steps.empty() && !owed.things.empty() && owed != before;
       owed = Owes()) {
    MarkEventRewarded();
    before = std::move(owed);
  }
  // Until this is forgotten KeepWhatItOwes returns at once, and nothing new that the run wins
  // would be kept.
  Winnings::given.Forget(run);
}

void WGEventHandler::ReportRewarded(Json facts) const {
  GameEventsManager::Instance()->Report(myEvent->id, facts.Set("rewarded", true));
}

// Windows that are gone are cleared out here, and one that offers again is still listed once.
void WGEventHandler::OfferIn(SceneObject* window) {
  std::erase_if(windows_, [window](const auto& other) { return !other || other == window; });
  windows_.emplace_back(window);
}

bool WGEventHandler::IsOffering() {
  const auto exists = [](const Ref<SceneObject>& window) { return bool(window); };
  return std::ranges::any_of(windows_, exists) && HasPrize();
}

// ---- who opens a window unasked ----

static constexpr Turns kDays{"event_days"};

static bool SomebodyHasNews() {
  const auto* const events = WordGameEventsController::Instance();
  return events && std::ranges::any_of(events->currentEventHandlers(), &WGEventHandler::HasNews);
}

// Asking may take the day, so it isn't a plain question. News takes it even from an event that had
// it; without news an event gets it only if none has had it today. The one that has it hears yes
// again for the rest of that day, unless another has news.
bool WGEventHandler::IsItsDay() {
  const bool hasNews = HasNews();
  const bool isBusy = PlayerHooks::Get().playingDailyChallenge();  // he has chosen what to play
  if (!hasNews && (isBusy || SomebodyHasNews())) return false;
  if (hasNews || kDays.DaysSince(kDays.Latest()) > 0) kDays.Take(EventType());
  return kDays.Latest() == EventType();
}

int WGEventHandler::LastDay() const {
  return kDays.Last(EventType());
}

// ---- buttons, list and popups ----

void WGEventHandler::UpdateProgress() {
  LastProgress().SetSeconds(static_cast<int>(ServerHandler::UnixServerTime()));
  ShowProgress();
}

void WGEventHandler::ShowProgress() {
  WordGameEventsController::OnEventHandlerProgress();
}

std::string WGEventHandler::GetEventDisplayName() {
  const EventKind* const kind = EventKinds::Find(EventType());
  return kind && kind->name ? kind->name.Text() : EventType() + " not implemented";
}

std::string WGEventHandler::GetGameButtonText() {
  const std::optional<EventProgress> bar = GetProgressBar();
  return bar ? bar->text : GetEventDisplayName();
}

std::string WGEventHandler::EventContentItemButtonText() {
  return Localization::Localize("view_event_upper", "VIEW EVENT");
}

void WGEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventKind* const kind = EventKinds::Find(EventType());
  EventRowMaker* row = kind ? kind->row : nullptr;
  if (!row)
    row = GetRowBar() ? EventRow<EventListItemContentProgressbar> : EventRow<EventListItemContent>;
  if (EventListItemContent* const content = row(loader)) content->Setup(*this);
}

// The action is cleared before it runs, so that it may set the next one without losing it.
void WGEventHandler::OnMyEventPopupClosed() {
  std::exchange(OnMyPopupWasClosed_action, nullptr)();
}
