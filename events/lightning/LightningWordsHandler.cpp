/*
 * Strikes words on the board, times them and counts those found in time towards the prize. Each
 * found word first settles the struck word, if that is now complete, and then may strike another.
 * Two records carry the state: eventProgress for the whole run and levelProgress for the level in
 * play, which moves to trackLevelProgress when the level ends. The UI controller draws the struck
 * word, polls the countdown and pauses or resumes it, so both sides work on the same record.
 */
#include "events/lightning/LightningWordsHandler.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/lightning/LightningPopups.h"
#include "events/lightning/LightningWordsUIController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <algorithm>

// Adds nothing to the progress bar row; the registration below names it as the row of this event.
class EventListItemContentLightningWords : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentLightningWords, EventListItemContentProgressbar) {}
DESCRIBE(LightningWordsHandler, LightningHandlerBase) {}
static const LiveEvent<LightningWordsHandler> words(
    kWordGames,
    {.type = LightningWordsHandler::LIGHTNING_WORDS_EVENT_ID,
     .name = LocalizedText("lightning_words_upper", "LIGHTNING WORDS"),
     .picture = "events/lightning/word",
     .color = "#2f7fd6",
     .news = {"light_wrd_pnl",
              LocalizedText(
                  "notif_lightning_words",
                  "The Lightning Words event is now active! Beat the timer to earn prizes!")},
     .row = EventRow<EventListItemContentLightningWords>});

static const Step lightningWordsSpent(
    kAllGames, BehaviorHooks::Get().coinsSpent, 10, [](Json& facts) {
      // The question has a side effect: it also marks the level as one where coins were spent
      // during a countdown.
      if (LightningWordsHandler::Instance)
        facts.Set("Lightning Words",
                  LightningWordsHandler::Instance->IsCoinSpentDuringLightningWord());
    });

// ---- the run ----

void LightningWordsHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // The level's record is read only if LoadFor accepts the stored run. Otherwise it is not loaded,
  // and the save in FollowData writes over what was stored.
  if (eventProgress.LoadFor(*record)) levelProgress.Load();
  FollowData();
}

void LightningWordsHandler::OnDataUpdated(const EventRecord&) {
  FollowData();
}

void LightningWordsHandler::FollowData() {
  ParseEventData(myEvent->eventData);
  // A prize once marked as taken stays so, even if the incoming data does not say it yet.
  eventProgress.rewarded |= myEvent->IsRewarded();
  SaveBoth();
  StartPopups::TellOnceFree({this, &LightningWordsHandler::OnMenuLoaded});
}

void LightningWordsHandler::OnMenuLoaded() {
  if (IsRewardReadyToCollect() && !InExpireInterval()) ShowLightningWordsPopup();
}

void LightningWordsHandler::ParseEventData(const Json& data) {
  const EventData economy = EventData(data)["economy"];
  if (economy["rew"]) {
    // The fallback prize comes from a fresh econ and not from the current one, so values of an
    // earlier update do not leak into a reward that is only partly given.
    const LightningWordsEcon defaults;
    const EventReward prize =
        EventReward::ReadFirstPrize(economy["rew"], {defaults.rewardType, defaults.reward});
    econ.rewardType = prize.type;
    econ.reward = prize.amount.ToInt();
  }
  // The lower bound of 1 here and for "mpl" matters, because GetEventProgress and GetLevelProgress
  // divide by these two.
  economy.Read("r_n_lw", econ.requiredNumWords, 1, 10'000);
  economy.Read("a_c", econ.appearingChance, 0, 1);
  economy.Read("dur", econ.duration, 1, 3600);
  economy.Read("mpl", econ.maxNumPerLvl, 1, 1000);
}

void LightningWordsHandler::Hack_ResetLightningWordsEventProgress() {
  eventProgress = {};
  levelProgress = {};
  // A fresh record has timestamp 0, so it must be given the run's own to go on belonging to it.
  eventProgress.timestamp = myEvent->serverTimestamp;
  SaveBoth();
}

void LightningWordsHandler::SaveBoth() {
  levelProgress.Save();
  eventProgress.Save();
}

void LightningWordsHandler::MarkEventRewarded() {
  // Set and saved before the display and the server are told, so that EventCompleted already
  // answers true for them.
  eventProgress.rewarded = true;
  eventProgress.Save();
  UpdateProgress();
  UpdateProgressionToServer();
}

void LightningWordsHandler::UpdateProgressionToServer() {
  ReportRewarded(Json()
                     .Set("timestamp", eventProgress.timestamp)
                     .Set("level_progress", levelProgress.completedWords)
                     .Set("event_progress", eventProgress.completedWords));
}

float LightningWordsHandler::GetEventProgress() const {
  // The cast keeps the fraction: 10 words of 25 give 0.4, where whole numbers would give 0.
  return static_cast<float>(eventProgress.completedWords) / econ.requiredNumWords;
}

float LightningWordsHandler::GetLevelProgress() const {
  return static_cast<float>(levelProgress.completedWords) / econ.maxNumPerLvl;
}

// ---- a level ----

// In a crossword, other words may have brought all its letters.
static bool IsFound(const LineWord* line) {
  return line->isShown || line->HiddenCellsCount() == 0;
}

// No board counts as completed. IsLightningWordReady relies on this, so that nothing is struck
// without a board or without a hidden line.
static bool IsLevelCompleted() {
  const WordRegion* const board = WordRegion::instance();
  return !board || std::ranges::all_of(board->lines, IsFound);
}

// EventCompleted means that the prize was taken, not that the goal was reached, so a struck word
// can still be settled between the two.
bool LightningWordsHandler::Counts() {
  return !PlayerHooks::Get().playingDailyChallenge() && !InExpireInterval() && !EventCompleted();
}

const LineWord* LightningWordsHandler::StruckLine() const {
  const WordRegion* const board = WordRegion::instance();
  const int index = levelProgress.currentLightningWordIndex;
  if (!board || index < 0 || index >= std::ssize(board->lines)) return nullptr;
  const LineWord* const line = board->lines[index];
  // The index alone is not enough: the same position can hold another word on another board, so
  // the answer and the mode must match as well.
  const bool same = line->answer == levelProgress.currentLightningWord;
  return same && levelProgress.IsCurrentModeEqualsModeWithTile() ? line : nullptr;
}

void LightningWordsHandler::OnGameSceneBegan() {
  WordRegion* const board = WordRegion::instance();
  // Two events of the frame lead here, and the board may be announced by both. Remembering it
  // keeps OnWordFound from being added twice to the same board.
  if (!board || board == board_.get() || !Counts()) return;
  board_ = board;
  lastFound_.clear();
  board->addOnWordFoundAction(this, &LightningWordsHandler::OnWordFound);

  // Comes before the countdown is read, so that a stored pause becomes a running end time. After a
  // restart without a pause there is no end time, the countdown reads -1 and the word is released.
  ResumeLightningCountDownTimer();
  // Another language brings other words.
  const bool gone = levelProgress.IsCurrentModeEqualsModeWithTile() && !StruckLine();
  // A word struck in another mode is not gone: with time left its record is kept, but nothing is
  // drawn for it.
  if (GetLightningCountDown() < 1 || gone) return levelProgress.ReleaseCurrentLightningWord();
  if (LightningWordsUIController* const display = LightningWordsUIController::Instance();
      display && StruckLine())
    display->ApplyLightningEffects(levelProgress.currentLightningWordIndex);
}

// A hint can uncover the last hidden letter of the struck word, which then has to be settled here.
void LightningWordsHandler::OnHintIncompleteWord(Word, Cell&) {
  if (const LineWord* const struck = StruckLine(); struck && IsFound(struck) && Counts())
    SettleStruckWord();
}

void LightningWordsHandler::OnWordFound(Word word) {
  // The exchange remembers the word and compares it with the one before, so a second report of the
  // same word neither settles nor rolls again.
  if (!Counts() || std::exchange(lastFound_, word) == word) return;
  // Settling comes before the roll, since a struck word still on record rules out a new one by
  // chance.
  if (const LineWord* const struck = StruckLine(); struck && IsFound(struck)) SettleStruckWord();
  if (!IsLightningWordReady()) return;

  // Must precede the new end time, which it would otherwise wipe out. A found flag left standing
  // would also make the display remove the new effects at its first update.
  ResetLightningWordJustFoundStatus();
  UpdateProgress();
  eventProgress.missedLevels = 0;
  levelProgress.paused = false;
  levelProgress.lightningRemainingTime = -1;
  // With a duration of 59 the end lies 60 seconds ahead, so 59 is what the countdown reads during
  // the first second.
  levelProgress.lightningEndTime = Clock::realSeconds() + econ.duration + 1;
  ShowLightningWord();
  SaveBoth();
}

// Found too late it does not count, but neither is its level a missed one.
void LightningWordsHandler::SettleStruckWord() {
  // Read before the release below, which sets the countdown to -1.
  const int countdown = GetLightningCountDown();
  // Only the first struck word found sets this: found at 17 it stays 17, whatever later ones
  // bring. It must be set before HandleLightningWordFound, which may already put the record away.
  if (levelProgress.firstLightningWordTimeRemaining < 0)
    levelProgress.firstLightningWordTimeRemaining = std::max(countdown, 0);
  if (countdown >= 0) HandleLightningWordFound();
  levelProgress.ReleaseCurrentLightningWord();
}

void LightningWordsHandler::HandleLightningWordFound() {
  ++levelProgress.completedWords;
  ++eventProgress.completedWords;
  eventProgress.isLightningWordJustFound = true;
  // The struck word was the last one, so the record is put away now. The flag keeps
  // OnLevelComplete from doing it again, which would replace the tracked record with an empty one.
  if (IsLevelCompleted()) {
    PutLevelAway();
    eventProgress.resetLevelProgress = true;
  }
  SaveBoth();
  if (LightningWordsUIController* const display = LightningWordsUIController::Instance())
    display->UpdateEventButton();
}

bool LightningWordsHandler::IsLightningWordReady() {
  constexpr int kMissesThatForceOne = 2;
  if (IsLevelCompleted() || econ.appearingChance <= 0) return false;
  // After two missed levels the next found word strikes without a roll, past the limits below. A
  // chance of 0 still prevents it, as does a completed level.
  if (eventProgress.missedLevels == kMissesThatForceOne) return true;
  // A word whose time ran out stays on record until it is found or a new board begins, and blocks
  // further strikes by chance. The roll works in whole hundredths: 0.05 gives 5, so 0 to 4 strike,
  // while anything under 0.01 becomes 0 and does not.
  return GetEventProgress() < 1 && GetLevelProgress() < 1 &&
         !levelProgress.IsCurrentLightningWordExisted() &&
         Random().Below(100) < static_cast<int>(econ.appearingChance * 100);
}

void LightningWordsHandler::ShowLightningWord() {
  // The word is chosen before the display is looked up, so it is struck and timed even when there
  // is no display.
  const int index =
      StruckLine() ? levelProgress.currentLightningWordIndex : GenerateNewLightningWordIndex();
  LightningWordsUIController* const display = LightningWordsUIController::Instance();
  if (!display) return;
  // Has to come first: it closes an open flyout, and ShowFTUX needs the word and the effects that
  // it sets up.
  display->ApplyLightningEffects(index);
  std::exchange(eventProgress.isFTUX, false) ? display->ShowFTUX()
                                             : display->ShowLightningStrikeFlyout();
  display->PlayLightningSFX();
}

// Only while a line is still to be found.
int LightningWordsHandler::GenerateNewLightningWordIndex() {
  const auto& lines = WordRegion::instance()->lines;
  std::vector<int> hidden;
  for (int i = 0; i < std::ssize(lines); ++i)
    if (!IsFound(lines[i])) hidden.push_back(i);
  // Relies on at least one hidden line, which IsLightningWordReady has made sure of before this is
  // reached.
  const int index = Random().Pick(hidden);
  const PlayedMode played = PlayedMode::Now();
  levelProgress.currentLightningWordIndex = index;
  levelProgress.currentLightningWord = lines[index]->answer;
  levelProgress.currentMode = played.mode;
  levelProgress.currentModeSecondaryId = played.secondaryId;
  return index;
}

void LightningWordsHandler::ResetLightningWordJustFoundStatus() {
  eventProgress.isLightningWordJustFound = false;
  levelProgress.lightningEndTime = -1;
}

void LightningWordsHandler::PutLevelAway() {
  // Leaves a fresh record behind, so the limit per level and the note about spent coins start
  // anew.
  trackLevelProgress = std::exchange(levelProgress, {});
}

void LightningWordsHandler::OnLevelComplete(int) {
  if (!std::exchange(eventProgress.resetLevelProgress, false)) PutLevelAway();
  // trackLevelProgress is filled in both cases, here or with the last struck word. Below 0 means
  // that no struck word was found, not even late.
  if (trackLevelProgress->firstLightningWordTimeRemaining < 0) ++eventProgress.missedLevels;
  SaveBoth();
}

// ---- the countdown ----

int LightningWordsHandler::GetLightningCountDown() const {
  if (levelProgress.paused) return levelProgress.lightningRemainingTime - 1;
  // The cast cuts towards zero, so both 0.9 and -0.9 seconds read as 0, and the countdown falls
  // below 0 only a full second after its end. The limit of -1 also covers the case without an end
  // time.
  return static_cast<int>(std::max(levelProgress.lightningEndTime - Clock::realSeconds(), -1.0));
}

// A second that has begun is given back whole.
void LightningWordsHandler::PauseLightningCountDownTimer() {
  if (levelProgress.paused) return;
  // With 12.4 seconds left the countdown reads 12 and 13 is stored. While paused it reads 13 - 1,
  // again 12, so the number shown does not jump.
  levelProgress.lightningRemainingTime = GetLightningCountDown() + 1;
  levelProgress.paused = true;
  levelProgress.Save();
}

void LightningWordsHandler::ResumeLightningCountDownTimer() {
  if (!std::exchange(levelProgress.paused, false)) return;
  const int seconds = std::exchange(levelProgress.lightningRemainingTime, -1);
  levelProgress.lightningEndTime = Clock::realSeconds() + seconds;
  levelProgress.Save();
}

void LightningWordsHandler::OnWindowsStateChange(bool) {
  // Updates at once when windows open or close, so the pause does not wait for the next tick.
  if (LightningWordsUIController* const display = LightningWordsUIController::Instance())
    display->UpdateEffects();
}

// ---- tracking ----

bool LightningWordsHandler::IsCoinSpentDuringLightningWord() {
  if (!levelProgress.isCoinSpent && GetLightningCountDown() >= 0) {
    levelProgress.isCoinSpent = true;
    levelProgress.Save();
  }
  return levelProgress.isCoinSpent;
}

// Asked before the level is put away, so this tells of the level before, unless the last word of
// this one was struck.
void LightningWordsHandler::AppendLevelCompleteData(Json& facts) {
  // The time belongs to the first struck word found, even one that did not count. If that was late
  // and the second was in time, this reports 1 word and 0 seconds.
  if (EventCompleted() || !trackLevelProgress || trackLevelProgress->completedWords < 1) return;
  facts.Set("Lightning Words", trackLevelProgress->completedWords);
  facts.Set("Lightning Words Time Remaining", trackLevelProgress->firstLightningWordTimeRemaining);
}

// ---- buttons and windows ----

std::string LightningWordsHandler::GetEventProgressText(bool spaced) const {
  return CountText(eventProgress.completedWords, econ.requiredNumWords, spaced);
}

std::string LightningWordsHandler::GetMainMenuButtonText() {
  return Concat("<size=43>", GetEventDisplayName(), " ", GetEventProgressText(false), "</size>");
}

void LightningWordsHandler::ShowLightningWordsPopup() {
  MetaGame().ShowPanelryMonolith<WGLightningWordsPopup>();
}

void LightningWordsHandler::OnPressed(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  if (EventCompleted()) return;
  ShowLightningWordsPopup();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      inLevel ? lightningwords_gameplay_event_button : lightningwords_home_event_button;
}
