// A play: from the choice of a challenge until its level is finished or left.

#include "app/App.h"
#include "app/ZareRir.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "events/frame/WordGameEventsController.h"
#include "features/daily/DailyChallengeReward.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/extra/ExtraWord.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/WordLevelGen.h"
#include "words/streak/WordStreak.h"

#include <cmath>

// ---- what is being played ----

static constexpr std::string_view kLastPlayTime = "last_dc_play_time";

// Can be asked before the manager exists, and is false then. It stays true after the level is
// finished, until the challenge is left.
bool WGDailyChallengeManager::PlayingChallenge() {
  const WGDailyChallengeManager* const manager = Instance();
  return manager && (manager->PlayingMorning || manager->PlayingEvening);
}

// Sets at most one flag, by the half of the day that was chosen and not by the clock: a morning
// level played on after noon is still the morning's. Status must therefore hold the choice before
// this is called. UpdateToSever takes the period it sends from these flags.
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

void WGDailyChallengeManager::Hack_ResetLastPlayedTime() {
  Prefs::DeleteKey(kLastPlayTime);
}

// Which object this is depends on Status. A play must be ended before the choice in Status
// changes, or its progress would be written to the other level.
DailyChallengeGameLevel& WGDailyChallengeManager::CurrentLevel() {
  return Status.playingPersistentLevel ? TodaysProgress.currentLevel : missedChallengeLevel;
}

bool WGDailyChallengeManager::CurrentChallengeComplete() {
  return CurrentLevel().gameLevel && CurrentLevel().gameLevel->completed;
}

// A playing day of -1 means that none was chosen, and today counts.
int WGDailyChallengeManager::DayPlayed() const {
  return Status.playingDay == -1 ? Status.today : Status.playingDay;
}

bool WGDailyChallengeManager::IsTooltipReadyToShow() const {
  return !DailyChallengeTutorialManager::IsActive() && SceneDictator::IsInGameScene() &&
         Status.lastPlayedLevel.done && Status.lastPlayedLevel.day == Status.todayOnCalendar;
}

// ---- the choice ----

bool WGDailyChallengeManager::IsOpenNow(int day, bool morning) {
  // Of today's two challenges one is open at a time: at 11:59 the morning's, from 12:00 the
  // evening's. This morning's is then missed, just like one of an earlier day.
  return IsToday(day) && morning == WGDailyChallengeManagerHelper::MorningChallengeAvailableNow();
}

// What is paid for costs nothing more until it is finished.
Decimal WGDailyChallengeManager::GetRetryCost(int day, bool morning) const {
  // Without an economy there are no prices, and the cost is zero as well.
  if (!Econ || DailyChallengeGameLevel::IsKept(DailyChallengeGameLevel::ChallengeOf(day, morning)))
    return 0;
  // After noon, this morning's challenge already costs the price of missed days.
  return IsOpenNow(day, morning) ? Econ->RetryCosts.currentDay : Econ->RetryCosts.missedDays;
}

// Noon or midnight may have passed during the play before.
void WGDailyChallengeManager::CheckChallengeRollover() {
  // The play before is saved first, while Status still names its day and level. The rollover may
  // change both.
  EndUnfinishedPlay();
  SetPlayingChallenge(false);
  CheckAndHandleRollover();
}

void WGDailyChallengeManager::Choose(int day, bool morning) {
  // Has to precede the assignments below, because ending the former play reads the same fields of
  // Status.
  CheckChallengeRollover();
  Status.playingMonth = DateTimeCheat::Today().month();
  Status.playingDay = day;
  Status.playingDayMorning = morning;
  // Decided once, at the choice. A level that was open then stays the persistent one when noon
  // passes during the play.
  Status.playingPersistentLevel = IsOpenNow(day, morning);
}

void WGDailyChallengeManager::KeepPaidLevel(const Decimal& price) {
  if (!PlayingChallenge()) return;
  DailyChallengeGameLevel& level = Instance()->CurrentLevel();
  level.HasCost(price);
  level.Cost().HasCost({price});
  // Saved at once, so that a level with paid help in it survives if the game is killed right after
  // the purchase.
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
  // The flag tells that today's list lies aside. Today's level with the flag unset, or a missed
  // one with it set, finds the right list in place. Without this test a second missed level in a
  // row would overwrite today's list with the words of the first.
  if (forPersistentLevel != (Prefs::GetInt(kIsAside) == 1)) return;
  // This copies and does not clear the source. After putting today's list aside, the one in play
  // still holds its words until Play clears or replaces them.
  Prefs::SetExtraWordsEvents(forPersistentLevel ? kInPlay : kAside,
                             Prefs::GetExtraWordsEvents(forPersistentLevel ? kAside : kInPlay));
  Prefs::SetInt(kIsAside, !forPersistentLevel);
}

bool WGDailyChallengeManager::Play(const std::optional<Decimal>& retryPrice) {
  const bool persistent = Status.playingPersistentLevel;
  const Price price{retryPrice.value_or(0), CurrencyType::credits,
                    persistent ? "Daily Challenge Retry" : "Daily Challenge Missed Days Retry"};
  // Tested before GetLevel, which overwrites the current level.
  if (MetaGame().IsLoadingScene() || !price.CanPay()) return false;
  if (!GetLevel(persistent ? GameplayMode::DailyChallenges : GameplayMode::MissedDailyChallenges)) {
    ShowUnavailable();
    return false;
  }

  DailyChallengeGameLevel& level = CurrentLevel();
  // Only ever switched on here: a paid level that is resumed without a new payment remains a
  // retry.
  level.isRetryLevel |= retryPrice.has_value();
  // The price is noted on the level, and the level saved, before the coins are taken further down.
  // If the game dies in between, the level is there already.
  if (retryPrice) level.HasCost(*retryPrice);
  level.challengeResumed = level.hasStartedPreviously;
  // Must run before the branches below, since they clear or replace the list in play.
  SwapExtraWords(persistent);
  // A fresh level starts from nothing. A resumed one that was paid for brings its own list of
  // extra words. Any other resumed level keeps the list that the swap left in play.
  if (!level.challengeResumed)
    ResetProgress();
  else if (level.isPaid)
    Prefs::SetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE, level.extraWordsFound);
  NoteLastPlayed(false, persistent);
  // Starts the clock and notes the stars at the start of this session, so that tracking can tell
  // them from those earned in it. It needs the level that GetLevel has put in place.
  ResetSessionTracking();
  level.Save();
  SetPlayingChallenge(true);
  // Unlike the playing flags, this one falls as soon as the level is finished. Each play is
  // thereby booked once, either as completed or as left.
  playOpen_ = true;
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

// Puts the chosen level into CurrentLevel and hands it to PlayingLevel. False leaves the current
// level without words, and nothing is handed over.
bool WGDailyChallengeManager::GetLevel(GameplayMode mode) {
  DailyChallengeGameLevel& level = CurrentLevel();
  // Begins with a blank level, so that no stars, hints or times of an earlier play carry over.
  level = DailyChallengeGameLevel(mode == GameplayMode::DailyChallenges);
  if (DailyChallengeTutorialManager::IsActive()) {
    level = DailyChallengeTutorialManager::GetDailyChallengeGameLevel();
  } else {
    level.challenge = DailyChallengeGameLevel::ChallengeOf(DayPlayed(), Status.playingDayMorning);
    // What was kept comes first, so that a paid level is resumed instead of being generated anew.
    if (!level.LoadKept()) {
      if (UnfinishedLevel()) level.Load();
      level.gameLevel = GenerateOrLoadLevel("dc_retry", mode);
    }
    if (!level.gameLevel) return false;
  }
  PlayingLevel::SetLevel(mode, level.gameLevel);
  return true;
}

std::shared_ptr<GameLevel> WGDailyChallengeManager::GenerateOrLoadLevel(std::string_view levelName,
                                                                        GameplayMode mode) {
  // The unfinished level belongs to the persistent mode. A missed challenge that was not kept is
  // generated anew.
  if (mode == GameplayMode::DailyChallenges && UnfinishedLevel()) return UnfinishedLevel();
  const std::shared_ptr<GameLevel> level = GenerateLevel();
  // An unplayable result counts as none, and Play then tells the player that the challenge is
  // unavailable.
  if (!level || !level->IsPlayable()) return nullptr;
  level->SetLevelName(std::string(levelName));
  return level;
}

// Draws a size and builds a level for it, with a new draw in each round. Null when the size cannot
// be drawn in the first round or the generator gives nothing. If no build hits the range in 21
// rounds, the last one is returned all the same, and the caller judges whether it is playable.
std::shared_ptr<GameLevel> WGDailyChallengeManager::GenerateLevel() {
  constexpr int kMostBuilds = 21;  // of the older generator, which often misses the count
  std::shared_ptr<GameLevel> level;
  for (int builds = 0; builds < kMostBuilds && RunLevelGenerationPrep(); ++builds) {
    const DailyChallengeDefinition& rules = *Econ->ChallengeDefinition;
    const int fewest = rules.MinRequiredWordsAmount, most = rules.MaxRequiredWordsAmount;
    const int words = Random().FromTo(fewest, most);
    // The newer generator gets the same number as least and most, so it is asked for an exact
    // count, and its first result is final.
    if (Gameplay().UseNewLevelGen())
      return WordLevelGen::Instance()->GetDynamicDailyChallengeLevel(rules.LettersLength, words,
                                                                     words);
    DynamicLevelBuildParams wanted;
    wanted.levelWordLength = rules.LettersLength;
    wanted.amountRequired = words;
    wanted.common_minRequiredWordLength = wanted.uncommon_minRequiredWordLength =
        wanted.rare_minRequiredWordLength = rules.MinRequiredLength;
    wanted.calculateAvailableExtraRequired = false;
    wanted.runWordRemoval = true;
    level = LXZDataParser::Instance()->GetDynamicDailyChallengeLevel(wanted);
    // The whole range is accepted, not just the number drawn: with 10 to 14 wanted, a build of 12
    // words ends the search even if 11 were asked for, while one of 9 leads to another round.
    if (level && level->actualWordCount >= fewest && level->actualWordCount <= most) break;
  }
  return level;
}

// Draws the size of the next level; false when the economy does not tell it.
bool WGDailyChallengeManager::RunLevelGenerationPrep() {
  if (!Econ || !Econ->ChallengeDefinition || !Econ->StarTiers) return false;
  // The tier depends on the player's total of stars, and is kept on the level.
  const StarTier* const tier = Econ->StarTiers->For(App::Player()->dcStars);
  if (!tier) return false;
  CurrentLevel().tier = *tier;

  DailyChallengeDefinition& rules = *Econ->ChallengeDefinition;
  // The tier turns a random fraction into a word length, which is the key to the range of word
  // counts.
  const auto range = rules.LettersWordCount.find(tier->LettersFor(Random().FloatBelowOne()));
  // Both ends of the range are read below, so an entry with fewer than two numbers is refused.
  if (range == rules.LettersWordCount.end() || range->second.size() < 2) return false;
  // The draw is written into the shared rules, where GenerateLevel reads it: the entry 6 with 10
  // and 14 gives six letters and 10 to 14 words. It stays there until the next draw.
  rules.LettersLength = range->first;
  rules.MinRequiredWordsAmount = range->second[0];
  rules.MaxRequiredWordsAmount = range->second[1];
  return true;
}

// Runs after SwapExtraWords. In the other order, starting a missed level would wipe the extra
// words found in today's.
void WGDailyChallengeManager::ResetProgress() {
  if (auto* const events = WordGameEventsController::Instance()) events->ResetDCProgress();
  CurrentLevel().ResetPointer();
  ExtraWord::ClearEventExtraWordProgress(ExtraWord::GAMETYPE_DAILY_CHALLENGE);
}

// Needs a level with words. It is called at the start, when an unfinished persistent level is
// left, and at the end, so the note also survives a kill during the play.
void WGDailyChallengeManager::NoteLastPlayed(bool done, bool persistent) {
  const DailyChallengeGameLevel& level = CurrentLevel();
  Status.lastPlayedLevel = {DayPlayed(), Status.playingDayMorning, level.gameLevel->word,
                            level.stars, GetProgressPercentage(),  done,
                            persistent};
  Status.Save();
}

// ---- its time ----

static int RunningSeconds() {
  return static_cast<int>(std::lround(Time::realNow()));
}

// All marks move together, so that time already added to timeSpent is not counted again. The start
// of an absence moves too: if the time is taken while the player is away, the return subtracts
// only what came after that.
static void RestartTimer(DailyChallengeGameLevel& level) {
  level.challengeStartTime = level.sessionLoseFocusStartTime = RunningSeconds();
  level.timerBeginCheatSeconds = DateTimeCheat::Seconds();
  level.sessionLoseFocusTime = 0;
}

void WGDailyChallengeManager::ResetSessionTracking() {
  RestartTimer(CurrentLevel());
  CurrentLevel().sessionStarsStarting = CurrentLevel().stars;
}

// Pause and focus both tell of the same absence.
void WGDailyChallengeManager::SetAway(bool away) {
  // The first of the two messages changes the flag and the second finds it changed. It is kept up
  // to date outside a challenge as well, so that a later play starts from the right state.
  if (std::exchange(away_, away) == away || !PlayingChallenge()) return;
  if (away) return PauseTimer();
  ResumeTimer();
  RequestDataInLobby();
}

void WGDailyChallengeManager::PauseTimer() {
  CurrentLevel().sessionLoseFocusStartTime = RunningSeconds();
}

void WGDailyChallengeManager::ResumeTimer() {
  DailyChallengeGameLevel& level = CurrentLevel();
  level.sessionLoseFocusTime += RunningSeconds() - level.sessionLoseFocusStartTime;
}

// Adds the time since the last call to the level's total and restarts the timer, so calling it
// again adds nothing twice. Started at 100, away from 130 to 150 and asked at 200, it adds 200 -
// 100 - 20 = 80 seconds.
int WGDailyChallengeManager::GetTimeSpent() {
  DailyChallengeGameLevel& level = CurrentLevel();
  // During an absence the count stops at its beginning, because that absence is not in
  // sessionLoseFocusTime yet.
  const int until = away_ ? level.sessionLoseFocusStartTime : RunningSeconds();
  // A clock moved forward by the cheat counts as time played; one moved back counts as nothing.
  const int skipped = std::max(0, DateTimeCheat::Seconds() - level.timerBeginCheatSeconds);
  level.timeSpent += until + skipped - level.challengeStartTime - level.sessionLoseFocusTime;
  RestartTimer(level);
  return level.timeSpent;
}

void WGDailyChallengeManager::OnQuit() {
  if (!playOpen_) return;
  // Called for its effect: it brings timeSpent up to date before the level is saved.
  GetTimeSpent();
  CurrentLevel().Save();
}

// ---- while it lasts ----

void WGDailyChallengeManager::OnAppleAwarded(int amount) {
  if (!playOpen_) return;
  DailyChallengeGameLevel& level = CurrentLevel();
  level.leaguePointsEarned += amount;
  // The larger value stays, so that a resumed level keeps the record of its earlier session.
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

// ---- its end ----

void WGDailyChallengeManager::LeaveChallenge() {
  // The tutorial hears of this only during an open play, so it has to be asked before
  // EndUnfinishedPlay closes it.
  if (auto* const tutorial = DailyChallengeTutorialManager::Instance(); tutorial && playOpen_)
    tutorial->CheckHomeClick();
  EndUnfinishedPlay();
  SetPlayingChallenge(false);
}

void WGDailyChallengeManager::OnSceneChanged(Scene*, Scene*) {
  // A screen that only lies over the level, such as the club, leads back to it.
  if (!PlayingChallenge() || !MetaGame().overlaySceneShowing()) EndUnfinishedPlay();
}

// May be called repeatedly, and after a completed level: the flag lets the first call through and
// the others do nothing.
void WGDailyChallengeManager::EndUnfinishedPlay() {
  Scenes::activeChanged.Remove(this);
  if (!std::exchange(playOpen_, false)) return;
  // Tracking comes first because it adds the elapsed time to the level, which is then saved with
  // it.
  TrackChallengeProgress();
  SavePersistentProgress();
}

void WGDailyChallengeManager::SavePersistentProgress() {
  CurrentLevel().Save();
  // For a missed level the note made at its start remains as it is.
  if (Status.playingPersistentLevel) NoteLastPlayed(false, true);
}

// All within one frame: whenever the game is killed, the level is either unfinished, or booked with
// its reward owed.
void WGDailyChallengeManager::OnChallengeCompleted() {
  // Closing the play first keeps a later scene change or quit from saving the finished level again
  // after it was deleted.
  if (!std::exchange(playOpen_, false)) return;
  Scenes::activeChanged.Remove(this);
  TrackChallengeComplete();
  Prefs::DeleteKey("DailyChallengeFinished");
  // The window is checked again here: a level begun at 11:50 and finished at 12:05 is noted as
  // done, but no longer as persistent.
  NoteLastPlayed(true,
                 Status.playingPersistentLevel && IsOpenNow(DayPlayed(), Status.playingDayMorning));
  UpdateMonthHistory();
  const DailyChallengeDefinition* const rules = challengeDefinition();
  const DailyChallengeGameLevel& level = CurrentLevel();
  // Without rules the first part of the reward is zero. A retry is owed without the name of its
  // challenge.
  DailyChallengeReward{rules ? rules->GetReward() : 0, GetGoldenAppleReward()}.Owe(
      level.isRetryLevel ? "" : level.challenge);
  DailyChallengeReward::OweGalaBonus();
  // Comes last because it deletes the stored level, which must not happen before the reward is
  // owed.
  HandleLevelCompletion();
}

void WGDailyChallengeManager::HandleLevelCompletion() {
  DailyChallengeGameLevel& level = CurrentLevel();
  level.hasStartedPreviously = false;
  level.gameLevel->completed = true;
  // A missed level runs under a mode of its own, so there is nothing to complete under this one.
  if (DailyChallengeTutorialManager::IsActive() || Status.playingPersistentLevel)
    PlayingLevel::CompleteLevel(GameplayMode::DailyChallenges);
  level.Delete();
}

// ---- tracking ----

std::string WGDailyChallengeManager::GetLevelForTracking() {
  return CurrentLevel().gameLevel ? CurrentLevel().gameLevel->baseWord() : "";
}

// Goes by the clock and not by the level in play: after noon it is "e" even during a morning
// level. DoRequest sends it as the period.
std::string WGDailyChallengeManager::GetStageForTracking() {
  return WGDailyChallengeManagerHelper::MorningChallengeAvailableNow() ? "m" : "e";
}

static void TrackApples() {
  Player& player = *App::Player();
  if (const int apples = WordStreak::ApplesFromStreak(); apples > 0)
    player.TrackNonCoinReward("Gameplay", Concat("streak_", WordStreak::LargestStreak()),
                              "Golden Currency", ToText(apples));
  if (const int apples = ExtraWord::ApplesFromExtra(); apples > 0)
    player.TrackNonCoinReward("extra_word", {}, "Golden Currency", ToText(apples));
}

void WGDailyChallengeManager::TrackChallengeProgress() {
  TrackChallenge(false);
}

// With the revamp, the counts of the hook replace those gathered during the play. This must happen
// before TrackChallenge reads them.
void WGDailyChallengeManager::TrackChallengeComplete() {
  if (dcRevamp()) {
    const DailyHooks::LevelResult counted = DailyHooks::Get().lastCompletedLevel();
    CurrentLevel().largestWordStreak = counted.wordStreak;
    CurrentLevel().leaguePointsEarned = counted.goldenCurrency;
  }
  TrackChallenge(true);
  TrackApples();
}

// Needs a level with words: with 12 words and 9 points it reports 3 remaining. It also changes the
// level, as GetTimeSpent adds the elapsed time to it, and callers that save afterwards rely on
// that.
void WGDailyChallengeManager::TrackChallenge(bool complete) {
  DailyChallengeGameLevel& level = CurrentLevel();
  const std::string word = GetLevelForTracking();
  Json facts;
  facts.Set("date", KVQDateTime::SerializeInvariant(DateTimeCheat::Now()));
  facts.Set("word", word).Set("# of Letters", LetterCount(word));
  facts.Set("Hints Used", level.regularHintsUsed).Set("Hints Used Picker", level.pickerHintsUsed);
  if (complete) facts.Set("Stars Earned", level.stars);
  facts.Set("Retry", level.isRetryLevel).Set("Challenge Complete", complete);
  if (Status.playingPersistentLevel) facts.Set("Challenge Resumed", level.challengeResumed);
  // There is a point for each word in `found`, and only the points are stored.
  facts.Set("Remaining Words", level.gameLevel->actualWordCount - level.points);
  facts.Set("Time Spent", GetTimeSpent()).Set("Stars Starting", level.sessionStarsStarting);
  if (complete) {
    facts.Set("Largest Word Streak", level.largestWordStreak);
    facts.Set("League Points Earned", level.leaguePointsEarned);
  } else {
    facts.Set("Stars Ending", level.stars);
  }
  facts.Set("Stars Saved", level.starsSaved);
  // The events add their own facts to the same record, so this has to come before it is sent.
  if (auto* const events = WordGameEventsController::Instance())
    events->AppendDailyChallengeCompleteData(facts);
  App::Tracker()->track(Events::WG_DAILY_CHALLENGE_STAGE_COMPLETE, facts);
}
