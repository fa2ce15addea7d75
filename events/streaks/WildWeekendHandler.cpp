/*
 * Counts completed levels towards one prize per run of the event. Init notices a new run by its
 * timestamp, puts the old run's state away and loads that of the new one; GainLevelComplete then
 * adds levels and opens the window once the goal is met. The count and the collected flag live in
 * the player's record, while the goal, the award and whether the window was seen live in Prefs.
 * The static getters read both stores, so they need no handler.
 */
#include "events/streaks/WildWeekendHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/EventProgression.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/CameBy.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/streaks/WildWeekendPopup.h"

#include <algorithm>

DESCRIBE(WildWeekendHandler, WGEventHandler) {}
class EventListItemContentWWW : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentWWW, EventListItemContentProgressbar) {}
static const LiveEvent<WildWeekendHandler> weekend(
    kWordGames,
    {.type = WildWeekendHandler::WILD_WEEKEND_EVENT_ID,
     .name = LocalizedText("wild_word_event_upper", "WILD WORD EVENT"),
     .picture = "events/streaks/lion",
     .color = "#4aa85a",
     .news = {"wild_wknd_pnl",
              LocalizedText("notif_wild_weekend",
                            "Wild Word Weekend is available. Beat levels to earn a big prize!")},
     .row = EventRow<EventListItemContentWWW>,
     .panelButton = "events/frame/panelButton"});

static constexpr std::string_view kGoal = "wild_lvlQty", kAward = "wild_award", kSeen = "wild_seen";

static PlayerProperties& Record() {
  return *App::Player()->properties;
}

// The player's record has the run that is on.
namespace {
// A copy of one run's state, filed by its timestamp. It is used only when runs change; in between,
// the player's properties hold the count.
struct WeekendRun : EventProgression {
  int timestamp = 0, levels = 0;
  bool collected = false;
  std::string_view Key() const override { return "wild_run"; }
};
}  // namespace
DESCRIBE(WeekendRun) {
  Field("timestamp", &Described::timestamp).Mark("run", "timestamp");
  FIELDS(levels, collected);
}

// ---- the run ----

void WildWeekendHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // The same run comes through here again whenever its data is updated, and must then keep its
  // count.
  if (Record().WWWServerTimestamp != record->serverTimestamp) {
    WeekendRun last, run;
    // The old timestamp, count and flag have to be read before the lines below overwrite them with
    // those of the new run.
    last.timestamp = std::exchange(Record().WWWServerTimestamp, record->serverTimestamp);
    last.levels = GetLevelsComplete();
    last.collected = HasCollected();
    last.SaveToJSON();
    // Brings back what was filed for this run, if anything. Otherwise run keeps its initial 0
    // levels, not collected.
    run.LoadFor(*record);
    Record().WWWEventProgress = run.levels;
    Record().SetWWWEventCollected(run.collected);
    Record().Save(true);
    // A new run may present its window again, and its progress has no time yet.
    Prefs::SetInt(kSeen, 0);
    LastProgress().SetSeconds(0);
  }
  int levels = econ_default_levels, award = econ_default_award;
  const EventData economy = EventData::Economy(*myEvent);
  economy.Read("levels", levels, 1, 1'000'000);
  economy.Read("award", award, 1, 1'000'000);
  // Stored at every Init, not just for a new run, so changed data moves the goal of a run under
  // way.
  Prefs::SetInt(kGoal, levels);
  Prefs::SetInt(kAward, award);
}

bool WildWeekendHandler::IsAvailable() {
  return !HasCollected() && !IsEventExpired();
}

// ---- levels ----

int WildWeekendHandler::GetLevelsComplete() {
  return Record().WWWEventProgress;
}

int WildWeekendHandler::GetLevelsTotal() {
  return Prefs::GetInt(kGoal, -1);
}

void WildWeekendHandler::GainLevelComplete(int levels) {
  if (!IsAvailable()) return;
  // Levels may be negative when they come from HackAddLevels; the count stops at 0.
  Record().WWWEventProgress = std::max(GetLevelsComplete() + levels, 0);
  UpdateProgress();
  Record().Save(true);
  // The count is already saved when the window comes. Levels go on counting past the goal, so at
  // 51 of 50 the window comes again, until the prize is collected or the event ends.
  if (CheckComplete()) SetupAndShowPopup();
}

// ---- the prize ----

static int Offered(const GameEventV2& event, std::string_view kind) {
  return EventData::Economy(event)["rew_v2"].Get(kind, 0);
}

GameEventRewardType WildWeekendHandler::getRewardType() const {
  using enum GameEventRewardType;
  // The first positive amount wins, in the order coins, spin, wheel. If none is positive the prize
  // is coins, and getRewardValue then takes the amount from the saved award.
  if (Offered(*myEvent, "coins") > 0) return Coins;
  if (Offered(*myEvent, "bonus_spin") > 0) return BonusSlots;
  return Offered(*myEvent, "bonus_wheel") > 0 ? BonusWheel : Coins;
}

int WildWeekendHandler::getRewardValue() const {
  if (getRewardType() != GameEventRewardType::Coins) return 0;
  const int coins = Offered(*myEvent, "coins");
  // With 300 coins offered this gives 300. With no offer it gives what Init stored, which starts
  // from econ_default_award, 200.
  return coins > 0 ? coins : SavedAwardAmount();
}

int WildWeekendHandler::SavedAwardAmount() {
  return Prefs::GetInt(kAward, -1);
}

// Also after the end.
bool WildWeekendHandler::IsRewardReadyToCollect() {
  // Unlike CheckComplete this does not ask for IsAvailable, which turns false when the event
  // expires.
  return !HasCollected() && GetLevelsComplete() >= GetLevelsTotal();
}

WonPrize WildWeekendHandler::Owes() {
  // There is one prize in a run, so OnceInRun needs no step here. The prize is empty until the
  // goal is met.
  WonPrize prize{.source = std::string(WILD_WEEKEND_EVENT_TRACKING_ID), .once = OnceInRun()};
  if (IsRewardReadyToCollect()) EventReward{getRewardType(), getRewardValue()}.AddTo(prize);
  return prize;
}

bool WildWeekendHandler::HasCollected() {
  return Record().WWWEventCollected();
}

void WildWeekendHandler::SetSavedCollected(bool collected) {
  // From here on IsAvailable is false, so further levels no longer count.
  Record().SetWWWEventCollected(collected);
  Record().Save(true);
  ShowProgress();
}

// ---- its window ----

bool WildWeekendHandler::SavedHasSeenFirstTime() {
  // Both a missing value and the 0 that Init writes mean that it was not seen.
  return Prefs::GetInt(kSeen, -1) == 1;
}

void WildWeekendHandler::SetHasSeenFirstTime() {
  if (SavedHasSeenFirstTime()) return;
  Prefs::SetInt(kSeen, 1);
}

bool WildWeekendHandler::ShowNewWeekendInLobby() {
  return SceneDictator::GetActiveSceneType() == SceneType::Lobby && IsAvailable() &&
         !SavedHasSeenFirstTime();
}

void WildWeekendHandler::OnGameSceneBegan() {
  // Does not set the flag itself. Until the window reports back through HandleAdvertisedSeen, it
  // comes again with the next level scene.
  if (!SavedHasSeenFirstTime() && IsAvailable() && IsItsDay()) SetupAndShowPopup();
}

void WildWeekendHandler::OnPressed(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  CameBy(inLevel, www_lobby_event_button, www_gameplay_event_button, www_dc_event_button);
  SetupAndShowPopup();
}

void WildWeekendHandler::SetupAndShowPopup() {
  // The window gets the numbers as they are now, and calls this handler back for collecting and
  // for having been seen. Without a window there is nothing to set up.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WildWeekendPopup>())
    popup->Setup(GetLevelsComplete(), GetLevelsTotal(), HasCollected(), getRewardType(),
                 GetEndDate(), {this, &WildWeekendHandler::HandleCollectAction},
                 {this, &WildWeekendHandler::HandleAdvertisedSeen}, *this);
}

// ---- texts ----

static EventProgress Levels(int done) {
  return EventProgress::Of(done, WildWeekendHandler::GetLevelsTotal(),
                           Localization::Localize("wild_#_of_#_levels_upper", "{0}/{1} LEVELS"));
}

std::string WildWeekendHandler::GetMainMenuButtonText() {
  return Format("{0} {1}/{2}",
                Localization::Localize("wild_word_n_event_upper", "WILD WORD\nEVENT"),
                GetLevelsComplete(), GetLevelsTotal());
}

std::string WildWeekendHandler::GetEventRemainingTime() {
  return TimeLeft::Ticking(GetTimeLeft());
}

std::optional<EventProgress> WildWeekendHandler::GetProgressBar() {
  return EventProgress::Of(GetLevelsComplete(), GetLevelsTotal());
}

std::optional<EventProgressStep> WildWeekendHandler::GetProgressStep() {
  // Runs from the present count to one more: at 12 of 50 it goes from 12 to 13.
  return EventProgressStep{Levels(GetLevelsComplete()), Levels(GetLevelsComplete() + 1),
                           "ui/rewards/gift-teal"};
}

std::optional<EventProgress> WildWeekendHandler::GetRowBar() {
  return Levels(GetLevelsComplete());
}
