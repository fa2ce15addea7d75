/*
 * Counts finished levels against a stock of prizes that shrinks with time, and offers a prize when
 * the required count is reached while some are left. Init() takes the numbers of a new cycle from
 * the economy data, and OnLevelComplete() raises the count. GetWinsRemaining() is where elapsed
 * time becomes lost prizes; it writes the settings, so even a check that only asks may move the
 * countdown on. PrizeOffered pins a prize that was reached in time, and ChallengeCompleted ends
 * the cycle, whether it was won or lost. The popups share these static settings and need no copy
 * of the state.
 */
#include "events/levelchallenge/LevelChallengeHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/EventProgression.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/CameBy.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/levelchallenge/WGLevelChallengeCompletePopup.h"
#include "events/levelchallenge/WGLevelChallengePopup.h"
#include "events/levelchallenge/WGLevelChallengeProgressPopup.h"
#include "net/tracking/Events.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"

DESCRIBE(LevelChallengeHandler, WGEventHandler) {}
static const LiveEvent<LevelChallengeHandler> challenge(
    kWordGames,
    {.type = LevelChallengeHandler::LEVEL_CHALLENGE_EVENT_ID,
     .name = LocalizedText("level_challenge_upper", "LEVEL CHALLENGE"),
     .picture = "events/levelchallenge/flag",
     .color = "#f0784a",
     .news = {"level_ch_pnl", LocalizedText("notif_level_challenge",
                                            "A special Level Challenge event is now active!")}});
// Claims the level only while the mode is still 0, so a mode that was set before stays. A
// challenge that is won or lost no longer claims levels.
static const Step mode(kWordGames, FlowHooks::Get().eventGameMode, 20, [](int& mode) {
  if (mode == 0 && LevelChallengeHandler::Instance &&
      !LevelChallengeHandler::Instance->EventCompleted() && LevelChallengeHandler::InGame())
    mode = MainController::LevelChallenge;
});

static bool PlayingDailyChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

bool LevelChallengeHandler::InGame() {
  return SceneDictator::IsInGameScene();
}

std::string LevelChallengeHandler::Number::Shown() const {
  return AmountText((*this)());
}

// ---- the cycle ----

namespace {
// The keys that the handler declares for its settings all begin with the string that OtherKeys()
// returns.
struct LevelChallengeCycle : Progression {
  int timestamp = 0;
  std::string_view OtherKeys() const override { return "LevelChallenge"; }
};
}  // namespace

DESCRIBE(LevelChallengeCycle) {
  Field(LevelChallengeHandler::LevelChallengEventTimeStamp.key, &Described::timestamp)
      .Mark("text")
      .Mark("run", "timestamp");
}

// When LoadFor() returns true the numbers stay as they are, so a countdown that is under way is
// not set back. Otherwise the settings are filled before Save() records the cycle.
void LevelChallengeHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  LevelChallengeCycle cycle;
  if (cycle.LoadFor(*record)) return;
  InitLevelChallengeInfo();
  cycle.Save();
}

void LevelChallengeHandler::InitLevelChallengeInfo() {
  // Copies one number into the settings and tells whether it was there. If Read() fails, the
  // setting is not touched and goes on giving its stored value or its fallback.
  const auto take = [](const EventData& from, std::string_view key, Number into, int least) {
    int value = 0;
    const bool given = from.Read(key, value, least, 1'000'000);
    if (given) into.Set(value);
    return given;
  };
  const EventData economy = EventData::Economy(*myEvent);
  const EventData bucket = economy["buckets"][App::Player()->playerBucket];
  take(economy, "num_winners", NumWinners, 1);
  take(bucket, "levels_required", RequiredLevels, 1);
  take(bucket, "reward", Reward, 0);
  take(bucket, "golden_currency_reward", RewardGoldenCurrency, 0);
  take(bucket, "cd_min", WinsRemainingCounterIntervalMin, 0);
  take(bucket, "cd_max", WinsRemainingCounterIntervalMax, 0);
  // Not everybody sees the same number, and nobody has lost before beginning.
  if (take(bucket, "num_prizes_remaining", WinsRemaining, 0))
    WinsRemaining.Set(std::max(WinsRemaining() + Random().FromTo(-3, 2), 1));
}

// ---- the countdown ----

static int DrawInterval() {
  // Both limits come from the settings. With the fallbacks of 90 and 240, the interval is 90
  // seconds plus a random part below 150.
  const int least = LevelChallengeHandler::WinsRemainingCounterIntervalMin();
  return least + Random().Below(LevelChallengeHandler::WinsRemainingCounterIntervalMax() - least);
}

// Replays the time since the stored start, one interval for each prize. With 5 left, an interval
// of 100 and 250 seconds gone, the first prize goes at 100; if 120 is drawn next, the second goes
// at 220. That leaves 3, and the remaining 30 seconds count towards the next interval.
int LevelChallengeHandler::GetWinsRemaining() {
  const DateTime now = DateTimeCheat::UtcNow();
  DateTime start;
  // A start time that cannot be read begins the countdown now, cut to whole seconds.
  if (!FromText(WinsRemainingCounterStartTime(), start)) {
    start = DateTime::FromUnixSeconds(now.unixSeconds());
    WinsRemainingCounterStartTime.Set(ToText(start));
  }
  if (WinsRemainingCounterInterval() <= 0) WinsRemainingCounterInterval.Set(DrawInterval());

  const int before = WinsRemaining();
  int left = before, interval = WinsRemainingCounterInterval();
  // Stops at zero prizes, however long the absence was. If the clock stands before the start,
  // nothing is taken.
  while (left >= 1 && now > start && now >= start + TimeSpan::FromSeconds(interval)) {
    --left;
    start += TimeSpan::FromSeconds(interval);
    interval = DrawInterval();
  }
  // Without a loss nothing is written, so the stored start and interval go on running. After a
  // loss all three values are stored, since they belong together.
  if (left == before) return left;
  WinsRemaining.Set(left);
  WinsRemainingCounterStartTime.Set(ToText(start));
  WinsRemainingCounterInterval.Set(interval);
  return left;
}

// ---- winning and losing ----

void LevelChallengeHandler::OnLevelComplete(int) {
  // The count rises even if no prize is left. After that, a level short of the goal shows the
  // progress popup, and the level that reaches it only marks the prize as offered;
  // OnGameSceneBegan() or a press of the button brings up the popup.
  CompletedLevels.Set(CompletedLevels() + 1);
  UpdateProgress();
  if (GetWinsRemaining() < 1) return;
  if (CompletedLevels() < RequiredLevels()) return ShowLevelChallengeProgressPopup();
  PrizeOffered.Set(1);
}

bool LevelChallengeHandler::IsRewardReadyToCollect() {
  // An offered prize is checked first, so it stays ready at zero prizes left, and the countdown is
  // then not consulted.
  return !EventCompleted() && CompletedLevels() >= RequiredLevels() &&
         (PrizeOffered() == 1 || GetWinsRemaining() >= 1);
}

WonPrize LevelChallengeHandler::Owes() {
  WonPrize prize{.source = std::string(Events::WG_LEVEL_CHALLENGE),
                 .sources = {{"golden_plain", std::string(Events::WG_LEVEL_CHALLENGE_ALT)}},
                 .once = OnceInRun()};
  // Empty until the prize is offered and again once the cycle has ended, so a finished challenge
  // owes nothing.
  if (PrizeOffered() != 1 || EventCompleted()) return prize;
  prize.Add("credits", Reward());
  prize.Add("golden_plain", RewardGoldenCurrency());
  return prize;
}

void LevelChallengeHandler::MarkEventRewarded() {
  ChallengeCompleted.Set(1);
  ShowProgress();
}

void LevelChallengeHandler::EndIfLost() {
  // The loss sets the same flag as a collected prize, so EventCompleted() cannot tell the two
  // apart.
  if (GetWinsRemaining() >= 1 || PrizeOffered() == 1) return;
  ChallengeCompleted.Set(1);
  ShowProgress();
}

// ---- its popups ----

void LevelChallengeHandler::OnGameSceneBegan() {
  if (PlayingDailyChallenge()) return;
  // The loss is settled before anything is shown, so a challenge that ran out is not announced.
  EndIfLost();
  if (EventCompleted()) return;
  // Once announced, the challenge does not announce itself again here.
  // ShowLevelChallengeCompletePopup() checks the prize itself, so without one this branch shows
  // nothing.
  if (LevelChallengePopupShown() == 1 || IsRewardReadyToCollect())
    return ShowLevelChallengeCompletePopup();
  if (!IsItsDay()) return;
  ShowLevelChallengePopup();
  LevelChallengePopupShown.Set(1);
}

void LevelChallengeHandler::OnPressed(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  CameBy(inLevel, lc_lobby_event_button, lc_gameplay_event_button, lc_dc_event_button);
  ShowPrizeOrChallenge();
}

void LevelChallengeHandler::ShowPrizeOrChallenge() {
  IsRewardReadyToCollect() ? ShowLevelChallengeCompletePopup() : ShowLevelChallengePopup();
}

void LevelChallengeHandler::ShowLevelChallengePopup() {
  MetaGame().ShowPanelryMonolith<WGLevelChallengePopup>();
}

void LevelChallengeHandler::ShowLevelChallengeProgressPopup() {
  MetaGame().ShowPanelryMonolith<WGLevelChallengeProgressPopup>();
}

// The queue holds a window only once, however often it is asked for.
void LevelChallengeHandler::ShowLevelChallengeCompletePopup() {
  if (!IsRewardReadyToCollect()) return;
  // Pins the prize before the window opens. Otherwise the countdown could reach zero while the
  // player looks at it, and Owes() would return an empty prize.
  PrizeOffered.Set(1);
  MetaGame().ShowPanelryMonolith<WGLevelChallengeCompletePopup>();
}

// ---- texts ----

std::optional<EventProgress> LevelChallengeHandler::GetProgressBar() {
  return EventProgress::Of(CompletedLevels(), RequiredLevels());
}

std::optional<EventProgress> LevelChallengeHandler::GetRowBar() {
  return EventProgress::Of(
      CompletedLevels(), RequiredLevels(),
      Localization::Localize("level_challenge_#_of_#_upper", "{0}/{1} LEVELS"));
}
