/*
 * Keeps one goal of levels per day, with a reward for each, and a wagon that breaks when a day is
 * missed. RefreshLatestProgress moves the saved progress on to today, so it has to run before
 * anything counts levels or chooses a window. Levels then fill the day, a full day opens the
 * window to collect, and a repair or a reward changes what is shown next. Days are counted from 1
 * in the code, but from 0 in DayIndex and DaysRewarded.
 */
#include "events/trail/OnTheTrailEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/due/Winnings.h"
#include "app/player/PlayerHooks.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/CameBy.h"
#include "events/frame/kit/EventData.h"
#include "events/trail/TrailViews.h"
#include "events/trail/WGOnTheTrailPopup.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <cmath>

using namespace OnTheTrailEvent;

DESCRIBE(OnTheTrailEventHandler, WGEventHandler) {}
static const LiveEvent<OnTheTrailEventHandler> trail(
    kWordGames, {.type = OnTheTrailEventHandler::ON_THE_TRAIL_EVENT_ID,
                 .picture = "events/trail/wagon",
                 .color = "#e8913a"});

// Until the first level that counts after it, no missed day breaks the wagon again.
static const Paid repair("wagon repair");

// A list that is shorter than the run repeats its last entry.
static int OfDay(const std::vector<int>& list, int dayIndex) {
  // The list must not be empty. With three entries, day index 5 reads entry 2, the last.
  return list[std::min<size_t>(dayIndex, list.size() - 1)];
}

// A day that has begun counts in full: 25 hours give 2, exactly 24 give 1. The floor of 1 covers a
// span of zero or below.
static int DaysBegun(TimeSpan span) {
  return std::max(1, static_cast<int>(std::ceil(span.totalHours() / 24)));
}

// ---- the run ----

void OnTheTrailEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  eventProgress.LoadFor(*record);
  RefreshEventData(record->eventData);
}

void OnTheTrailEventHandler::OnDataUpdated(const EventRecord& record) {
  if (!EventCompleted()) RefreshEventData(record->eventData);
}

void OnTheTrailEventHandler::RefreshEventData(const Json& json) {
  // A record already rewarded closes the event here, before any data is read or any day moved on.
  if (myEvent->IsRewarded()) {
    eventProgress.IsEventCompleted = true;
    return;
  }
  ParseEventEcon(EventData(json)["economy"]);
  // The flags need one entry for each day before the refresh below reads and writes them by index.
  eventProgress.DaysRewarded.resize(GetEventDurationInDays());
  RefreshLatestProgress(GetCurrentDay());
}

void OnTheTrailEventHandler::ParseEventEcon(const EventData& economy) {
  const auto read = [&](std::string_view key, std::vector<int>& list) {
    std::vector<int> given;
    // One entry of 0 or less rejects the whole list. A goal of 0 would make a reward ready without
    // a single level.
    if (economy.Read(key, given) && std::ranges::min(given) > 0) list = given;
  };
  // Starts from the defaults, so a list that the new data lacks or spoils does not survive from
  // the data before.
  Econ = {};
  read("goal_levels", Econ.Goals);
  read("golden_rew", Econ.Rewards);
  economy.Read("fix_price", Econ.FixPrice, 1, 1'000'000);
}

// The reward of the last day ends the event even if the flag has not been set.
bool OnTheTrailEventHandler::EventCompleted() {
  return eventProgress.IsEventCompleted || eventProgress.Rewarded(GetEventDurationInDays() - 1);
}

// ---- days ----

int OnTheTrailEventHandler::GetCurrentDay() const {
  // Stays at the last day once the run is over, so that the day remains a valid index into the
  // lists.
  return std::min(DaysBegun(DateTimeCheat::UtcNow() - myEvent->timeStart),
                  GetEventDurationInDays());
}

int OnTheTrailEventHandler::GetEventDurationInDays() const {
  return DaysBegun(myEvent->timeEnd - myEvent->timeStart);
}

TimeSpan OnTheTrailEventHandler::GetTimeLeftUntilEndOfDay(int day) const {
  return myEvent->timeStart + TimeSpan::FromSeconds(1.0 * day * Econ.SecondsPerDay) -
         DateTimeCheat::UtcNow();
}

// Who has not met the event yet begins with a sound wagon each day, however late.
void OnTheTrailEventHandler::RefreshLatestProgress(int day) {
  OnTheTrailEventProgress& progress = eventProgress;
  // Whole days since the saved one: with DayIndex 1 saved and today day 4, this is 4 - 1 - 1 = 2.
  const int elapsed = day - 1 - progress.SavedDayProgress.DayIndex;
  if (elapsed > 0 || !progress.IsInitialized) {
    if (IsRewardReadyToCollect() && !EventCompleted()) {  // the window shows only that of today
      // Must come before the saved day is replaced, because the debt is worked out from it. The
      // flag set next also keeps yesterday from counting as missed.
      HandOverWhatItOwes();
      progress.DaysRewarded[progress.SavedDayProgress.DayIndex] = true;
    }
    progress.IsBreakTold &= progress.IsWagonBroken;  // else it breaks today, which is news
    // Index day - 2 is yesterday: on day 4 it is index 2, the third day. An unrewarded yesterday
    // breaks the wagon, unless the window was never opened or a repair still holds.
    progress.IsWagonBroken = progress.IsFtuxSeen && !progress.Rewarded(day - 2) && !repair.held();
    // After one day away, the levels done yesterday are kept for display. After a longer gap
    // nothing was played yesterday, so it is shown with 0 levels.
    if (progress.IsWagonBroken)
      progress.WagonBrokenDayProgress =
          elapsed == 1 ? progress.SavedDayProgress : OnTheTrailDayProgress{day - 2, 0};
    progress.SavedDayProgress = {day - 1, 0};
    // The day of joining moves along with today until the window has been opened once.
    if (!progress.IsFtuxSeen) progress.FirstDayIndex = day - 1;
    progress.IsInitialized = true;
  }
  progress.SaveToJSON();
}

// While the wagon is broken, the bar and the window show the missed day instead of today.
const OnTheTrailDayProgress& OnTheTrailEventHandler::ShownDay() const {
  return eventProgress.IsWagonBroken ? eventProgress.WagonBrokenDayProgress
                                     : eventProgress.SavedDayProgress;
}

int OnTheTrailEventHandler::GoalOf(const OnTheTrailDayProgress& day) const {
  return OfDay(Econ.Goals, day.DayIndex);
}

// ---- levels, rewards and repairs ----

void OnTheTrailEventHandler::OnLevelComplete(int levelsProgressed) {
  if (PlayerHooks::Get().playingDailyChallenge() || IsEventExpired() || EventCompleted()) return;
  // Moves to today first, so that a level finished after the change of day counts for the new one.
  RefreshLatestProgress(GetCurrentDay());
  OnTheTrailDayProgress& today = eventProgress.SavedDayProgress;
  if (eventProgress.IsWagonBroken || eventProgress.Rewarded(today.DayIndex)) return;
  // Placed after the return above, so that only a level that counts uses up the repair.
  repair.Had();
  // Extra levels are cut off at the goal: 4 done plus 3 more with a goal of 5 gives 5.
  today.CompletedLevels = std::clamp(today.CompletedLevels + levelsProgressed, 0, GoalOf(today));
  if (IsRewardReadyToCollect()) {
    UpdateProgress();
    OnEventButtonPressed();
  }
  eventProgress.SaveToJSON();
}

bool OnTheTrailEventHandler::IsRewardReadyToCollect() {
  const OnTheTrailDayProgress& today = eventProgress.SavedDayProgress;
  return today.CompletedLevels >= GoalOf(today) && !eventProgress.Rewarded(today.DayIndex);
}

// Describes the reward of the saved day. The prize stays without contents when nothing is due, and
// its once key is made from the day index, so each day has its own.
WonPrize OnTheTrailEventHandler::Owes() {
  const int day = eventProgress.SavedDayProgress.DayIndex;
  WonPrize prize{.source = Format("On The Trail Day {0}", day + 1), .once = OnceInRun(day)};
  if (IsRewardReadyToCollect() && !EventCompleted())
    prize.Add("golden_plain", OfDay(Econ.Rewards, day));
  return prize;
}

void OnTheTrailEventHandler::CollectReward() {
  if (!IsRewardReadyToCollect() ||
      eventProgress.SavedDayProgress.DayIndex >= GetEventDurationInDays())
    return;
  PayWhatItOwes();
}

// Marks the saved day, not the current one, as the two can differ when the day has changed since
// the last refresh. Only the last day completes the event and is reported to the server.
void OnTheTrailEventHandler::MarkEventRewarded() {
  const int day = eventProgress.SavedDayProgress.DayIndex + 1;
  eventProgress.DaysRewarded[day - 1] = true;
  eventProgress.SaveToJSON();
  if (day == GetEventDurationInDays()) {
    eventProgress.IsEventCompleted = true;
    UpdateRewardStatusToServer();
  }
  UpdateProgress();
}

void OnTheTrailEventHandler::TakeStep(int day) {
  if (day >= std::ssize(eventProgress.DaysRewarded)) return;
  eventProgress.DaysRewarded[day] = true;
  // If the day now marked is the one before the saved day, it was not missed after all, and the
  // wagon is whole again.
  if (day == eventProgress.SavedDayProgress.DayIndex - 1) eventProgress.IsWagonBroken = false;
  eventProgress.SaveToJSON();
}

// True means that the wagon is sound, also when there was nothing to fix. A purchase that fails
// changes nothing. The repair then holds until a level counts, so a following day without play
// does not break the wagon again.
bool OnTheTrailEventHandler::FixWagon() {
  if (!eventProgress.IsWagonBroken) return true;
  const Price price{.amount = Econ.FixPrice, .source = "Wagon Fix", .animated = true};
  if (!repair.Buy(price)) return false;
  eventProgress.IsWagonBroken = false;
  eventProgress.SaveToJSON();
  UpdateProgress();
  return true;
}

// ---- its window ----

bool OnTheTrailEventHandler::HasNews() {
  if (EventCompleted() || IsEventExpired()) return false;
  // The break may only be found now, so the day is moved on before the flags are read.
  RefreshLatestProgress(GetCurrentDay());
  return eventProgress.IsWagonBroken && !eventProgress.IsBreakTold;
}

void OnTheTrailEventHandler::OnGameSceneInit() {
  if (EventCompleted() || IsEventExpired()) return;
  // A player who has not seen the window gets it without any news; later it opens by itself only
  // for a break not yet told.
  if ((eventProgress.IsFtuxSeen && !HasNews()) || !IsItsDay()) return;
  OnEventButtonPressed();
}

void OnTheTrailEventHandler::OnPressed(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  if (IsEventExpired() || EventCompleted()) return UpdateProgress();
  CameBy(inLevel, onthetrail_lobby_event_button, onthetrail_gameplay_event_button,
         onthetrail_dc_event_button);
  OnEventButtonPressed();
}

template <class Parameters>
Parameters OnTheTrailEventHandler::Today() const {
  Parameters param;
  // Day is always today, while the levels and goal below follow ShownDay and may belong to the
  // missed day.
  param.Day = GetCurrentDay();
  param.FirstDay = eventProgress.FirstDayIndex + 1;
  param.TimeLeft = GetTimeLeftUntilEndOfDay(param.Day);
  param.DaysRewarded = eventProgress.DaysRewarded;
  for (int i = 0; i < GetEventDurationInDays(); ++i)
    param.Rewards.push_back(OfDay(Econ.Rewards, i));
  param.CompletedLevels = ShownDay().CompletedLevels;
  param.Goal = GoalOf(ShownDay());
  return param;
}

void OnTheTrailEventHandler::OnEventButtonPressed() {
  const int day = GetCurrentDay();
  RefreshLatestProgress(day);
  // Must follow the refresh: were IsFtuxSeen set before it, a newcomer who joins late would find
  // the wagon broken for days he never saw.
  eventProgress.IsFtuxSeen = eventProgress.IsBreakTold = true;
  eventProgress.SaveToJSON();
  // The break comes first, since it blocks the levels of today; a day already paid comes before a
  // ready reward.
  if (eventProgress.IsWagonBroken) {
    auto broken = Today<PopupUIParameters_BrokenWagon>();
    broken.WagonFixPrice = Econ.FixPrice;
    ShowOnTheTrailPopup(broken);
  } else if (eventProgress.Rewarded(day - 1)) {
    ShowOnTheTrailPopup(Today<PopupUIParameters_DayCompleted>());
  } else if (IsRewardReadyToCollect()) {
    auto reward = Today<PopupUIParameters_RewardAvailable>();
    reward.CurrentReward = OfDay(Econ.Rewards, day - 1);
    ShowOnTheTrailPopup(reward);
  } else {
    ShowOnTheTrailPopup(Today<PopupUIParameters_DayInProgress>());
  }
}

// Takes a reference to the base, because a copy would lose the derived type that picks the face.
// If the trail's window is the current one, it is filled again instead of opening a second.
void OnTheTrailEventHandler::ShowOnTheTrailPopup(const PopupUIParameters_Basic& param) {
  WGWindowManager* const windows = WGWindowManager::Instance();
  if (!windows) return;
  SceneObject* const shown = windows->CurrentWindow();
  auto* popup = shown ? shown->Get<WGOnTheTrailPopup>() : nullptr;
  if (!popup) popup = MetaGame().ShowNext<WGOnTheTrailPopup>();
  if (popup) popup->Setup(param);
}

// ---- texts ----

std::string OnTheTrailEventHandler::GetEventNameLoc() {
  return Localization::Localize("on_the_trail_upper", "ON THE TRAIL");
}

// With a broken wagon no level counts.
std::string OnTheTrailEventHandler::GetTodaysProgressText() const {
  if (eventProgress.IsWagonBroken) return WagonBrokeText();
  const OnTheTrailDayProgress& today = eventProgress.SavedDayProgress;
  return Format("{0}/{1}", today.CompletedLevels, GoalOf(today));
}

std::string OnTheTrailEventHandler::GetMainMenuButtonText() {
  if (eventProgress.IsWagonBroken) return WagonBrokeText();
  return Format("{0} {1}", GetEventNameLoc(), GetTodaysProgressText());
}

std::string OnTheTrailEventHandler::GetCustomizedEventListItemTimerText() {
  const int day = GetCurrentDay();
  // Never shows a negative time when the day has run out.
  const TimeSpan left = std::max(GetTimeLeftUntilEndOfDay(day), TimeSpan());
  return Format("{0} {1}h {2}m", Localization::WithColon(TrailDayName(day)), left.hours(),
                left.minutes());
}

std::optional<EventProgress> OnTheTrailEventHandler::GetProgressBar() {
  return EventProgress::Of(ShownDay().CompletedLevels, GoalOf(ShownDay()));
}

void OnTheTrailEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (IsEventExpired() || EventCompleted()) return;
  // The row is built from the saved day, so that day has to be today's before the bar is read.
  RefreshLatestProgress(GetCurrentDay());
  const EventProgress bar = *GetProgressBar();
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentOnTheTrail>())
    row->Setup(bar.value,
               Format("{0}\n{1}", bar.text, Localization::Localize("levels_upper", "LEVELS")),
               eventProgress.IsWagonBroken);
}
