/*
 * Runs the play of one daily challenge, from the choice of a day to the reward owed for it. Choose
 * writes the day and window into Status, Play finds or generates the level, takes the price and
 * opens the play, and each point or star is saved as it comes. CurrentLevel picks today's level or
 * the missed one by Status, so Status must not change while a play is open. A play ends either in
 * OnChallengeCompleted or in EndUnfinishedPlay; both take playOpen_ away as they begin, so it is
 * closed and tracked once.
 */
#include "features/daily/WGDailyChallengeManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "events/frame/WordGameEventsController.h"
#include "features/daily/DailyChallengeReward.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "features/daily/zoo/ZooTile.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/extra/ExtraWord.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"
#include "words/levels/PlayingLevel.h"
#include "words/streak/WordStreak.h"

#include <algorithm>

DESCRIBE(WGDailyChallengeManager, Component) {
  FUNCTIONS(OnServerResponded, OnLocalize);
}
static const GameManager<WGDailyChallengeManager> manager(kWordGames, "DailyChallenge", 80);

bool WGDailyChallengeManager::CurrentLanguageSupported() {
  return MetaGame().GetCurrentLanguage() == "en";
}

// ---- its life ----

void WGDailyChallengeManager::InitKestrelSingleton() {
  KVQDebug::Log("WGDailyChallengeManager.InitKestrelSingleton :: player id: " + App::Player()->id);
  // Where the game has no daily challenge, no listener is added and nothing is asked of the
  // server.
  if (!MetaGame().DailyChallengeSupported()) return;
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &WGDailyChallengeManager::OnAppleAwarded);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &WGDailyChallengeManager::OnSceneLoaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnServerResponded", "OnLocalize"});

  BeginDay();
  RequestChallengeData(false);
}

void WGDailyChallengeManager::OnSceneLoaded(SceneType type) {
  if (type != SceneType::Lobby) return;
  // The play is closed first, while Status still describes it, and only then is the clock followed
  // and new data requested.
  LeaveChallenge();
  FollowTheClock();
  RequestDataInLobby();
  // Taken out before it is called, so it runs for one arrival only, and may itself call
  // ReturnToLobby with a new action.
  std::exchange(inLobby_, {})();
}

// The action waits until the lobby has loaded; a second call before that replaces it.
// OnSceneLoaded leaves the challenge again, which finds no open play and tracks nothing twice.
void WGDailyChallengeManager::ReturnToLobby(Action then) {
  LeaveChallenge();
  inLobby_ = std::move(then);
  MetaGame().LoadScene(SceneType::Lobby, false);
}

// ---- what is being played ----

static constexpr std::string_view kLastPlayTime = "last_dc_play_time";

bool WGDailyChallengeManager::PlayingChallenge() {
  const WGDailyChallengeManager* const manager = Instance();
  return manager && (manager->PlayingMorning || manager->PlayingEvening);
}

// At most one of the two flags is set, by the window in Status, so Choose has to come first. The
// time of play is stamped at the start, not at the end.
void WGDailyChallengeManager::SetPlayingChallenge(bool playing) {
  PlayingMorning = playing && Status.playingDayMorning;
  PlayingEvening = playing && !Status.playingDayMorning;
  if (playing) SetLastPlayedDailyChallenge(DateTimeCheat::Now());
}

DateTime WGDailyChallengeManager::LastPlayedDailyChallenge() const {
  return Prefs::GetTime(kLastPlayTime);
}

void WGDailyChallengeManager::SetLastPlayedDailyChallenge(DateTime time) {
  Prefs::SetTime(kLastPlayTime, time);
}

// The reference follows Status.playingPersistentLevel: once that changes, the same call gives the
// other level.
DailyChallengeGameLevel& WGDailyChallengeManager::CurrentLevel() {
  return Status.playingPersistentLevel ? TodaysProgress.currentLevel : missedChallengeLevel;
}

bool WGDailyChallengeManager::CurrentChallengeComplete() {
  return CurrentLevel().gameLevel && CurrentLevel().gameLevel->completed;
}

bool WGDailyChallengeManager::IsTooltipReadyToShow() const {
  return !DailyChallengeTutorialManager::IsActive() && SceneDictator::IsInGameScene() &&
         Status.lastPlayedLevel.done && Status.lastPlayedLevel.day == Status.todayOnCalendar;
}

// ---- the choice ----

// What is paid for costs nothing more until it is finished.
Decimal WGDailyChallengeManager::GetRetryCost(int day, bool morning) const {
  // Without an economy there is no price to ask either, so the cost is 0 until the server has
  // answered.
  if (!Econ || DailyChallengeGameLevel::IsKept(DailyChallengeGameLevel::ChallengeOf(day, morning)))
    return 0;
  return IsOpenNow(day, morning) ? Econ->RetryCosts.currentDay : Econ->RetryCosts.missedDays;
}

void WGDailyChallengeManager::Choose(int day, bool morning) {
  // Must come before Status is changed: it tracks and saves CurrentLevel(), which would otherwise
  // already be the level of the new choice.
  EndUnfinishedPlay();
  SetPlayingChallenge(false);
  CheckAndHandleRollover();  // noon or midnight may have passed during the play before
  Status.playingMonth = DateTimeCheat::Today().month();
  Status.playingDay = day;
  Status.playingDayMorning = morning;
  // Decided after the rollover, so a challenge whose window closed during the play before is
  // played as a missed one, at the price for missed days.
  Status.playingPersistentLevel = IsOpenNow(day, morning);
}

// Runs for each hint paid for in a word game, and does nothing outside the daily challenge. The
// level is saved at once, so that what was paid is kept with it if the game is killed.
// PlayingChallenge also makes sure that Instance() isn't null.
void WGDailyChallengeManager::KeepPaidLevel(const Decimal& price) {
  if (!PlayingChallenge()) return;
  DailyChallengeGameLevel& level = Instance()->CurrentLevel();
  level.HasCost(price);
  level.Cost().HasCost({price});
  level.Save();
}

static const Step hintPaid(kWordGames, HintHooks::Get().paid, 0, [](const HintPrice& hint) {
  WGDailyChallengeManager::KeepPaidLevel(hint.price.amount);
});

// ---- its start ----

// All daily levels share one list of extra words found. That of today's level waits aside while a
// missed one is played.
static void SwapExtraWords(bool forPersistentLevel) {
  constexpr std::string_view kInPlay = ExtraWord::GAMETYPE_DAILY_CHALLENGE;
  constexpr std::string_view kAside = "dailychallenge_aside", kIsAside = "dc_extra_words_aside";
  // Goes on only when the lists are in the wrong place. With today's list in play, starting a
  // missed level moves it aside and sets the flag to 1; a second missed level changes nothing;
  // today's level then brings the list back and sets 0.
  if (forPersistentLevel != (Prefs::GetInt(kIsAside) == 1)) return;
  Prefs::SetExtraWordsEvents(forPersistentLevel ? kInPlay : kAside,
                             Prefs::GetExtraWordsEvents(forPersistentLevel ? kAside : kInPlay));
  Prefs::SetInt(kIsAside, !forPersistentLevel);
}

// Returns false with nothing charged when a scene is loading, the price can't be paid or no level
// can be had. Without a retry price the play is free.
bool WGDailyChallengeManager::Play(const std::optional<Decimal>& retryPrice) {
  const bool persistent = Status.playingPersistentLevel;
  const Price price{retryPrice.value_or(0), CurrencyType::credits,
                    persistent ? "Daily Challenge Retry" : "Daily Challenge Missed Days Retry"};
  // Checked before GetLevel, which overwrites CurrentLevel().
  if (MetaGame().IsLoadingScene() || !price.CanPay()) return false;
  if (!GetLevel(persistent ? GameplayMode::DailyChallenges : GameplayMode::MissedDailyChallenges)) {
    ShowUnavailable();
    return false;
  }

  DailyChallengeGameLevel& level = CurrentLevel();
  // Only ever switched on here, so a kept level that began as a retry remains one when it is
  // resumed without a price.
  level.isRetryLevel |= retryPrice.has_value();
  if (retryPrice) level.HasCost(*retryPrice);
  level.challengeResumed = level.hasStartedPreviously;
  // Must come before the list in play is cleared or replaced below, or a missed level would wipe
  // the words found in today's.
  SwapExtraWords(persistent);
  if (!level.challengeResumed)
    ResetProgress();
  else if (level.isPaid)
    Prefs::SetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE, level.extraWordsFound);
  NoteLastPlayed(false, persistent);
  level.ResetSessionTracking();
  level.Save();
  SetPlayingChallenge(true);
  playOpen_ = true;
  // The price is taken only after the level and Status are saved, so a game killed before this has
  // charged nothing.
  if (retryPrice && level.Cost().Buy(price)) level.Cost().Begin();
  MetaGame().PlayGame();
  return true;
}

void WGDailyChallengeManager::ShowUnavailable() {
  WGMessagePopup::TellIn(
      MetaGame().ShowNext<WGMessagePopup>(),
      Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("daily_challenge_unavailable",
                             "Sorry, Daily Challenge is not available. Please try again."));
}

// Looks for the level in order: the tutorial's own, the one kept for this challenge, then today's
// unfinished or a new one. On failure the level set in PlayingLevel stays as it was.
bool WGDailyChallengeManager::GetLevel(GameplayMode mode) {
  DailyChallengeGameLevel& level = CurrentLevel();
  // Starts from fresh counters, so that nothing of an earlier play leaks in; those of a kept or
  // unfinished level are loaded again below.
  level = DailyChallengeGameLevel(mode == GameplayMode::DailyChallenges);
  if (DailyChallengeTutorialManager::IsActive()) {
    level = DailyChallengeTutorialManager::GetDailyChallengeGameLevel();
  } else {
    level.challenge = DailyChallengeGameLevel::ChallengeOf(DayPlayed(), Status.playingDayMorning);
    if (!level.LoadKept()) level.gameLevel = GenerateOrLoadLevel("dc_retry");
    if (!level.gameLevel) return false;
  }
  PlayingLevel::SetLevel(mode, level.gameLevel);
  return true;
}

std::shared_ptr<GameLevel> WGDailyChallengeManager::GenerateOrLoadLevel(const std::string& name) {
  DailyChallengeGameLevel& counters = CurrentLevel();
  // The comma loads the stored counters first and then returns the level they belong to. Only
  // today's level can be picked up this way.
  if (counters.persistent && UnfinishedLevel()) return counters.Load(), UnfinishedLevel();
  const std::shared_ptr<GameLevel> level =
      Econ ? Econ->GenerateLevel(App::Player()->dcStars, counters.tier) : nullptr;
  // No economy or an unplayable level gives null, which Play turns into the message that the
  // challenge is unavailable.
  if (!level || !level->IsPlayable()) return nullptr;
  level->SetLevelName(name);
  return level;
}

void WGDailyChallengeManager::ResetProgress() {
  if (auto* const events = WordGameEventsController::Instance()) events->ResetDCProgress();
  CurrentLevel().ResetPointer();
  ExtraWord::ClearEventExtraWordProgress(ExtraWord::GAMETYPE_DAILY_CHALLENGE);
}

// Needs a level in CurrentLevel(), as its word is read unchecked. The caller passes persistent
// instead of leaving it to Status, because the window may have closed since the choice.
void WGDailyChallengeManager::NoteLastPlayed(bool done, bool persistent) {
  const DailyChallengeGameLevel& level = CurrentLevel();
  Status.lastPlayedLevel = {DayPlayed(), Status.playingDayMorning, level.gameLevel->word,
                            level.stars, GetProgressPercentage(),  done,
                            persistent};
  Status.Save();
}

// ---- while it lasts ----

void WGDailyChallengeManager::SetAway(bool away) {
  if (!PlayingChallenge()) return;
  // The time away isn't counted as time spent on the level.
  if (away) return CurrentLevel().PauseTimer();
  CurrentLevel().ResumeTimer();
  RequestDataInLobby();
}

void WGDailyChallengeManager::OnQuit() {
  // After completion the stored level is deleted, and saving here would bring it back.
  if (!playOpen_) return;
  CurrentLevel().GetTimeSpent();
  CurrentLevel().Save();
}

void WGDailyChallengeManager::OnAppleAwarded(int amount) {
  // Apples may also be awarded outside a daily level or after its end; they must not count for it,
  // nor save a level already deleted.
  if (!playOpen_) return;
  DailyChallengeGameLevel& level = CurrentLevel();
  level.leaguePointsEarned += amount;
  // Keeps the best over all sessions of the level: with 7 saved and a streak of 4 now, it stays 7.
  level.largestWordStreak = std::max(level.largestWordStreak, WordStreak::LargestStreak());
  level.Save();
}

void WGDailyChallengeManager::OnStarsSaved() {
  ++CurrentLevel().starsSaved;
  CurrentLevel().Save();
}

// There are no daily levels in other languages. Today's waits for the player's return, also when
// it was paid for.
void WGDailyChallengeManager::OnLocalize() {
  if (!PlayingChallenge() || CurrentLanguageSupported()) return;
  ZareRir::LanguageChanged();
  ReturnToLobby();
}

// ---- its stars ----

void WGDailyChallengeManager::OnPointsGained(std::string_view word) {
  DailyChallengeGameLevel& level = CurrentLevel();
  ++level.points;
  // A call without a word still gives a point, so points can be more than the words in found.
  if (!word.empty()) level.found.emplace_back(word);
  level.Save();
}

// Gives a fraction, not a percentage: 3 points of 12 words are 0.25. A missing level or one
// without words gives 0 and avoids a division by zero.
float WGDailyChallengeManager::GetProgressPercentage() {
  const DailyChallengeGameLevel& level = CurrentLevel();
  const int words = level.gameLevel ? level.gameLevel->actualWordCount : 0;
  return words == 0 ? 0 : static_cast<float>(level.points) / static_cast<float>(words);
}

// Null until the economy has a definition. The pointer leads into Econ, so fetch it anew and don't
// hold it across a server answer.
const DailyChallengeDefinition* WGDailyChallengeManager::challengeDefinition() const {
  return Econ && Econ->ChallengeDefinition ? &*Econ->ChallengeDefinition : nullptr;
}

const std::vector<int>& WGDailyChallengeManager::StarThresholds() const {
  // Static, so that the returned reference stays valid when there is no definition.
  static const std::vector<int> none;
  return challengeDefinition() ? challengeDefinition()->StarThresholds : none;
}

// Thresholds are whole percents and are turned into the fraction that GetProgressPercentage uses.
// With thresholds 30, 60 and 100, index 1 gives 0.6 and index 3, past the end, gives 1; a negative
// index counts as the first.
float WGDailyChallengeManager::GetNextProgressTarget() {
  const std::vector<int>& thresholds = StarThresholds();
  const auto next = static_cast<size_t>(std::max(CurrentLevel().progressDefinitionsIndex, 0));
  return next < thresholds.size() ? static_cast<float>(thresholds[next]) / 100 : 1;
}

void WGDailyChallengeManager::HandleStarProgress() {
  DailyChallengeGameLevel& level = CurrentLevel();
  ++level.stars;
  ++level.progressDefinitionsIndex;
  // Saved before the star is announced, so that whatever the announcement sets off finds it on
  // record.
  level.Save();
  OnStarsEarned(level.stars);
}

int WGDailyChallengeManager::GetGoldenAppleReward() {
  if (dcRevamp()) return DailyHooks::Get().lastCompletedLevel().goldenCurrency;
  if (!challengeDefinition()) return 0;
  const std::vector<int>& rewards = challengeDefinition()->GoldenRewards;
  // The table is indexed by the number of stars, with entry 0 for none. For rewards 0, 5, 10 and
  // 20, two stars give 10; a count beyond the table gives 0.
  const auto stars = static_cast<size_t>(CurrentLevel().stars);
  return stars < rewards.size() ? rewards[stars] : 0;
}

// ---- its end ----

void WGDailyChallengeManager::LeaveChallenge() {
  // The tutorial hears of it only during an open play, so this stands before EndUnfinishedPlay,
  // which clears playOpen_.
  if (auto* const tutorial = DailyChallengeTutorialManager::Instance(); tutorial && playOpen_)
    tutorial->CheckHomeClick();
  EndUnfinishedPlay();
  SetPlayingChallenge(false);
}

void WGDailyChallengeManager::OnAnotherScene(Scene*, LoadKind kind) {
  // One that only lies over the level, such as the club, leads back to it.
  if (kind == LoadKind::kReplace) EndUnfinishedPlay();
}

// Can be called at any time and repeatedly: without an open play it only stops listening for
// scenes.
void WGDailyChallengeManager::EndUnfinishedPlay() {
  Scenes::loaded.Remove(this);
  if (!std::exchange(playOpen_, false)) return;
  TrackChallenge(false);
  CurrentLevel().Save();
  // The progress of today's level is noted anew; a missed one keeps the note made when its play
  // began.
  if (Status.playingPersistentLevel) NoteLastPlayed(false, true);
}

// All within one frame: whenever the game is killed, the level is either unfinished, or booked with
// its reward owed.
void WGDailyChallengeManager::OnChallengeCompleted() {
  if (!std::exchange(playOpen_, false)) return;
  Scenes::loaded.Remove(this);
  // Comes before the level is booked, because under the revamp it writes the game's own streak and
  // apple counts into it.
  TrackChallengeComplete();
  Prefs::DeleteKey("DailyChallengeFinished");
  // A play begun in its window but finished after it closed is no longer noted as today's.
  NoteLastPlayed(true,
                 Status.playingPersistentLevel && IsOpenNow(DayPlayed(), Status.playingDayMorning));
  UpdateMonthHistory(CurrentLevel());
  const DailyChallengeDefinition* const rules = challengeDefinition();
  const DailyChallengeGameLevel& level = CurrentLevel();
  // Without a definition from the server the first amount is 0.
  DailyChallengeReward{rules ? rules->GetReward() : 0, GetGoldenAppleReward()}.Owe(
      level.isRetryLevel ? "" : level.challenge);
  DailyChallengeReward::OweGalaBonus();
  // Last, since it deletes the stored level; until then a killed game can still find it.
  HandleLevelCompletion();
}

// Only the stored copy goes. The level in memory remains, marked completed, which is what
// CurrentChallengeComplete reads afterwards.
void WGDailyChallengeManager::HandleLevelCompletion() {
  DailyChallengeGameLevel& level = CurrentLevel();
  level.hasStartedPreviously = false;
  level.gameLevel->completed = true;
  // Goes by the choice at the start, not by the clock: today's level counts as completed here even
  // if its window closed during play. Missed levels skip this step.
  if (DailyChallengeTutorialManager::IsActive() || Status.playingPersistentLevel)
    PlayingLevel::CompleteLevel(GameplayMode::DailyChallenges);
  level.Delete();
}

// ---- tracking ----

std::string WGDailyChallengeManager::GetLevelForTracking() {
  return CurrentLevel().gameLevel ? CurrentLevel().gameLevel->baseWord() : "";
}

// Apples from streaks and from extra words are tracked as separate rewards, and a source that gave
// none sends nothing.
static void TrackApples() {
  Player& player = *App::Player();
  if (const int apples = WordStreak::ApplesFromStreak(); apples > 0)
    player.TrackNonCoinReward("Gameplay", Concat("streak_", WordStreak::LargestStreak()),
                              "Golden Currency", ToText(apples));
  if (const int apples = ExtraWord::ApplesFromExtra(); apples > 0)
    player.TrackNonCoinReward("extra_word", {}, "Golden Currency", ToText(apples));
}

void WGDailyChallengeManager::TrackChallengeComplete() {
  // The revamped game's counts replace those gathered by OnAppleAwarded. This must precede
  // TrackChallenge, which takes its facts from the level.
  if (dcRevamp()) {
    const DailyHooks::LevelResult counted = DailyHooks::Get().lastCompletedLevel();
    CurrentLevel().largestWordStreak = counted.wordStreak;
    CurrentLevel().leaguePointsEarned = counted.goldenCurrency;
  }
  TrackChallenge(true);
  TrackApples();
}

// Used for finished and abandoned plays alike; the events, if there are any, add their own facts
// before it is sent.
void WGDailyChallengeManager::TrackChallenge(bool complete) {
  Json facts = CurrentLevel().TrackingFacts(complete);
  if (auto* const events = WordGameEventsController::Instance())
    events->AppendDailyChallengeCompleteData(facts);
  App::Tracker()->track(Events::WG_DAILY_CHALLENGE_STAGE_COMPLETE, facts);
}

// ---- for the debug page ----

void WGDailyChallengeManager::Hack_ResetMonthTileOnServer() {
  Prefs::DeleteKey(kWon);
  UpdateToSever(Json().Set("reset_month_tile", true));
}

// Each day has a morning and an evening challenge, so 7 days add 14 times REQUIRED_STARS. Only the
// lifetime stars change here; the histories are left to the server's reply.
void WGDailyChallengeManager::AddPerfectDays(int days, const Json& update) {
  App::Player()->dcStars += days * 2 * REQUIRED_STARS;
  App::Player()->SaveState();
  UpdateToSever(update);
}

void WGDailyChallengeManager::Hack_FillStars(int days) {
  AddPerfectDays(days, Json().Set("fill_stars", days));
}

// The device forgets as well, or its stars and gifts would outlast the server's.
void WGDailyChallengeManager::Hack_ResetDailyChallenge() {
  // Has to be first: it saves an unfinished level, which would undo the deletion if it came later.
  LeaveChallenge();
  TodaysProgress.Delete();
  TodaysProgress = {};
  DiscardStoredLevel();
  Prefs::DeleteKey(kWeekGift);
  Prefs::DeleteKey(kMonthGift);
  Prefs::DeleteKey(kWon);
  UpdateToSever(Json().Set("reset_progress", true));
  Hack_ResetLastPlayedTime();
}

void WGDailyChallengeManager::Hack_ResetLastPlayedTime() {
  Prefs::DeleteKey(kLastPlayTime);
}

void WGDailyChallengeManager::Hack_MonthTileCollection() {
  UpdateToSever(Json().Set("hack_collection", true));
}

void WGDailyChallengeManager::Hack_CompleteMonthStars() {
  const DateTime now = DateTimeCheat::UtcNow();
  // A month of 30 days adds 60 times REQUIRED_STARS.
  AddPerfectDays(DateTime::DaysInMonth(now.year(), now.month()),
                 Json().Set("hack_month_stars", true));
}

void WGDailyChallengeManager::Hack_CompleteWeekStars() {
  AddPerfectDays(7, Json().Set("hack_week_stars", true));
}

static std::string Line(std::string_view name, std::string_view color, const auto& value) {
  return Concat(name, ": <color=#", color, ">", value, "</color>\n");
}

std::string WGDailyChallengeManager::Hack_GetLevelInfo() {
  const DailyChallengeGameLevel& level = CurrentLevel();
  // A copy, or an empty level when there is none, so that the lines below need no check.
  const GameLevel words = level.gameLevel ? *level.gameLevel : GameLevel();
  std::string info = Line("Word", "F2240D", words.word) + Line("Answers", "D5CF01", words.answers) +
                     Line("Extra", "77BB66", words.extraWords) + "\n";
  if (!level.tier.Probabilities.empty()) info += Line("Star tier", "F2240D", level.tier.ToJSON());
  // The word rules come from the server's definition; without it the text ends here.
  if (!Econ || !Econ->ChallengeDefinition) return info;
  const DailyChallengeDefinition& rules = *Econ->ChallengeDefinition;
  return info + Line("Word length", "D5CF01", rules.LettersLength) +
         Line("Min words", "77BB66", rules.MinRequiredWordsAmount) +
         Line("Max words", "77FF66", rules.MaxRequiredWordsAmount);
}

std::string WGDailyChallengeManager::Hack_GetTileInfo() const {
  Json pool = Json::EmptyArray(), owned = Json::EmptyArray();
  for (const ZooTile& tile : ZooTilePool::MonthlyZooTiles)
    if (!Holds(GetLifetimeMonthlyZootiles(), &tile)) pool.Add(tile.name);
  for (const ZooTile* const tile : ZooTileCollection()) owned.Add(tile->name);
  return Concat(Line("Current month tile", "F2240D", MonthHistory.tile), "\n",
                Line("Available month tiles (pool)", "D5CF01", pool), "\n",
                Line("All Tile Collection", "77BB66", owned), "\n");
}
