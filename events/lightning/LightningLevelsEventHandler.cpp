/*
 * Decides which levels are struck by lightning, runs the countdown of a struck level and counts
 * the wins towards the prize. OnGameSceneInit either resumes a countdown that was left or starts a
 * new strike, and OnLevelComplete judges the level and moves the interval on. Two saved records
 * carry the state: eventProgress for the run, levelProgress for the struck level. The countdown is
 * an end time while it runs and whole seconds while it is paused, so it is read through
 * GetLightningElapsed and changed through the timer methods.
 */
#include "events/lightning/LightningLevelsEventHandler.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/lightning/LightningLevelsUIController.h"
#include "ui/windows/StartPopups.h"
#include "words/board/WordRegion.h"

class EventListItemContentLightningLevels : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentLightningLevels, EventListItemContentProgressbar) {}
DESCRIBE(LightningLevelsEventHandler, LightningHandlerBase) {}

static constexpr EventKind Kind(std::string_view panelButton, std::string_view panelProgress) {
  return {.type = LightningLevelsEventHandler::LIGHTNING_LEVELS_EVENT_ID,
          .picture = "events/lightning/bolt",
          .color = "#6f58dc",
          .row = EventRow<EventListItemContentLightningLevels>,
          .textInLevel = panelProgress.empty(),
          .panelButton = panelButton,
          .panelProgress = panelProgress};
}
static const LiveEvent<LightningLevelsEventHandler> classic(kWordGames, Kind("", ""));
// There the countdown stands in the panel.
static const LiveEvent<LightningLevelsEventHandler> revised(Games{GameId::Groveline},
                                                            Kind("events/frame/panelButton",
                                                                 "events/lightning/panelProgress"));

static const Step lightningLevelsSpent(
    kAllGames, BehaviorHooks::Get().coinsSpent, 11, [](Json& facts) {
      if (LightningLevelsEventHandler::Instance)
        facts.Set("Lightning Levels",
                  LightningLevelsEventHandler::Instance->IsLightningStrikenLevel());
    });

// ---- the run ----

LightningLevelsEcon LightningLevelsEventHandler::ParseEventEcon(const Json& data) {
  const EventData economy = EventData(data)["economy"];
  LightningLevelsEcon econ;
  const EventReward prize =
      EventReward::ReadFirstPrize(economy["rew"], {econ.RewardType, econ.Reward});
  econ.RewardType = prize.type;
  econ.Reward = prize.amount.ToInt();
  // GetEventProgressValue divides by this count, so zero must not get in.
  economy.Read("req_lvl", econ.RequiredLevels, 1, 10'000);
  economy["interval"].Read("min", econ.IntervalMin, 0, 10'000);
  economy["interval"].Read("max", econ.IntervalMax, 0, 10'000);
  // ResetInterval draws from the smaller to the larger, so 7 and 3 become 3 and 7.
  if (econ.IntervalMin > econ.IntervalMax) std::swap(econ.IntervalMin, econ.IntervalMax);
  economy.Read("sec_per_wd", econ.SecondsPerWord, 1, 3600);
  return econ;
}

void LightningLevelsEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &LightningLevelsEventHandler::OnSceneLoaded);
  // The level record is read only when the run's own record loads for this event; otherwise
  // levelProgress keeps what it holds, and RefreshEventData saves that.
  if (eventProgress.LoadFor(*record)) levelProgress.LoadFromJSON();
  RefreshEventData(record->eventData);
  // Wins loaded from storage count as shown, so ShowWin flies only those that come after this.
  CacheOverallEventProgress = eventProgress.CompletedCount;
}

void LightningLevelsEventHandler::OnDataUpdated(const EventRecord& record) {
  RefreshEventData(record->eventData);
}

void LightningLevelsEventHandler::RefreshEventData(const Json& data) {
  // Once true it stays true, so a record that does not yet know of the collected prize cannot
  // offer it again.
  eventProgress.Rewarded |= myEvent->IsRewarded();
  Econ = ParseEventEcon(data);
  levelProgress.SaveToJSON();
  eventProgress.SaveToJSON();
  StartPopups::TellOnceFree({this, &LightningLevelsEventHandler::OnMenuLoaded});
}

void LightningLevelsEventHandler::OnMenuLoaded() {
  if (IsRewardReadyToCollect()) ShowLightningPopup();
}

void LightningLevelsEventHandler::MarkEventRewarded() {
  eventProgress.Rewarded = true;
  eventProgress.SaveToJSON();
  UpdateRewardStatus();
  UpdateProgress();
}

float LightningLevelsEventHandler::GetEventProgressValue() {
  return static_cast<float>(eventProgress.CompletedCount) / Econ.RequiredLevels;
}

// ---- the struck level ----

// Levels may have gone by that the event did not see begin.
bool LightningLevelsEventHandler::IsReady() {
  // With -1 nothing has struck yet. If a first level ends without a strike, the count goes from -1
  // to 0 while DefinedInterval is still 0, so the second test holds as well.
  return eventProgress.CurrentInterval == -1 ||
         (eventProgress.CurrentInterval >= eventProgress.DefinedInterval &&
          !levelProgress.IsLightningStriken);
}

bool LightningLevelsEventHandler::IsPlayingLightningLevel() {
  if (!levelProgress.IsLightningStriken) return false;
  if (levelProgress.GameplayMode == GameplayMode::NormalProgression)
    return !BehaviorHooks::Get().playingCategoryPack();
  return PlayedMode{GameplayMode::CategoryPacks, ToText(levelProgress.CategoryPackId)}.IsNow();
}

bool LightningLevelsEventHandler::IsLightningValidAndSuccess() {
  return !InExpireInterval() && levelProgress.CountdownInSeconds >= 1 &&
         GetLightningElapsed() >= TimeSpan() && IsPlayingLightningLevel();
}

bool LightningLevelsEventHandler::MayStrikeHere() {
  return !PlayerHooks::Get().playingDailyChallenge() && !InExpireInterval() &&
         !eventProgress.Rewarded && GetEventProgressValue() < 1;
}

bool LightningLevelsEventHandler::HasNews() {
  return eventProgress.IsFTUX && MayStrikeHere() && IsReady();
}

void LightningLevelsEventHandler::OnGameSceneInit() {
  if (!MayStrikeHere()) return;
  if (HasNews()) IsItsDay();  // takes it
  // A countdown that was left goes on from its stored seconds. A struck level whose time ran out
  // has -1 there and is not ready either, so it is played without lightning.
  if (levelProgress.CountdownInSeconds >= 1 && IsPlayingLightningLevel())
    ResumeTimer();
  else if (IsReady())
    Strike();
  else
    return;
  ShowLightningUI();
}

void LightningLevelsEventHandler::Strike() {
  UpdateProgress();
  const PlayedMode played = PlayedMode::Now();
  // These fields have to be set before StartTimer, which saves the level record; ResetInterval
  // saves only the run.
  levelProgress.GameplayMode = played.mode;
  levelProgress.CategoryPackId = Json(played.secondaryId).Int();
  levelProgress.IsLightningStriken = true;
  ResetInterval();
  StartTimer();
}

// The struck level counts towards it.
void LightningLevelsEventHandler::ResetInterval() {
  eventProgress.CurrentInterval = 0;
  // A draw of 3 gives 4: the struck level brings the count to 1, three ordinary ones bring it to
  // 4, and the next level is struck.
  eventProgress.DefinedInterval = Random().FromTo(Econ.IntervalMin, Econ.IntervalMax) + 1;
  eventProgress.SaveToJSON();
}

void LightningLevelsEventHandler::ShowLightningUI() {
  if (auto* const display = LightningLevelsUIController::Instance())
    display->ShowLightningEffects(eventProgress.IsFTUX);
  if (std::exchange(eventProgress.IsFTUX, false)) eventProgress.SaveToJSON();
}

void LightningLevelsEventHandler::AppendLevelCompleteData(Json& facts) {
  // To be asked before OnLevelComplete, which resets the countdown and so makes this false.
  facts.Set("Lightning Level", IsLightningValidAndSuccess());
}

void LightningLevelsEventHandler::OnLevelComplete(int) {
  ++eventProgress.CurrentInterval;
  // Judged before the reset below, which sets the countdown to -1 and would turn a win into a
  // loss.
  const bool won = IsLightningValidAndSuccess();
  if (IsPlayingLightningLevel()) ResetTimer();  // won or lost, it is not for the next level
  const bool intervalOver =
      !InExpireInterval() && eventProgress.CurrentInterval >= eventProgress.DefinedInterval;
  // A win releases the strike at once, a lost level only when the interval is over: with
  // DefinedInterval 4 it stays struck at counts 1 to 3 and is let go at 4.
  if (won || intervalOver) {
    levelProgress.IsLightningStriken = levelProgress.IsLevelTooltipShown = false;
    ResetTimer();
  }
  if (won) ++eventProgress.CompletedCount;
  eventProgress.SaveToJSON();
  if (!won) return;
  isLevelClearSuccessful = true;
  if (auto* const display = LightningLevelsUIController::Instance()) display->ShowWin();
  ExecuteLevelCompleteSuccessAction();
}

void LightningLevelsEventHandler::ExecuteLevelCompleteSuccessAction() {
  if (GetEventProgressValue() >= 1) ShowLightningPopup();
}

// ---- its countdown ----

TimeSpan LightningLevelsEventHandler::GetLightningElapsed() {
  if (timerPaused_) return TimeSpan::FromSeconds(levelProgress.CountdownInSeconds);
  return TimeSpan::FromSeconds(levelProgress.LightningEndingTime - Clock::realSeconds());
}

void LightningLevelsEventHandler::StartTimer() {
  const WordRegion* const board = WordRegion::instance();
  // Eight lines at 15 seconds give 120. Without a board it is 0, which IsLightningValidAndSuccess
  // does not accept.
  levelProgress.CountdownInSeconds =
      Econ.SecondsPerWord * static_cast<int>(board ? board->lines.size() : 0);
  // The extra second lets the display begin at the full time: just under 121 is cut to 120 and
  // shown as 2:00.
  levelProgress.LightningEndingTime = Clock::realSeconds() + levelProgress.CountdownInSeconds + 1;
  timerPaused_ = false;
  levelProgress.SaveToJSON();
}

// A second that has begun is given back whole.
void LightningLevelsEventHandler::PauseTimer() {
  const double left = GetLightningElapsed().totalSeconds();
  // UpdateTimer calls this again on each tick of a pause; without the first test every call would
  // add another second.
  if (timerPaused_ || levelProgress.CountdownInSeconds < 1 || left < 0) return;
  timerPaused_ = true;
  levelProgress.CountdownInSeconds = static_cast<int>(left) + 1;
  levelProgress.SaveToJSON();
}

void LightningLevelsEventHandler::ResumeTimer() {
  timerPaused_ = false;
  levelProgress.LightningEndingTime = Clock::realSeconds() + levelProgress.CountdownInSeconds;
}

void LightningLevelsEventHandler::ResetTimer() {
  timerPaused_ = false;
  levelProgress.CountdownInSeconds = -1;
  levelProgress.SaveToJSON();
}

void LightningLevelsEventHandler::OnSceneLoaded(SceneType scene) {
  if (previousScene == SceneType::Game && IsLightningValidAndSuccess()) PauseTimer();
  // While an overlay scene shows, previousScene keeps its value, so the game still counts as the
  // scene being left when the next one loads.
  if (!MetaGame().overlaySceneShowing()) previousScene = scene;
}

void LightningLevelsEventHandler::OnWindowsStateChange(bool) {
  auto* const display = LightningLevelsUIController::Instance();
  if (display && display->showing()) display->UpdateTimer();
}
