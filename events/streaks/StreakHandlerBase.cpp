/*
 * Runs the part of a streak event that does not depend on its prize: which level is singled out,
 * how answers in a row are counted, and when the window comes by itself. Init reads the event's
 * data and then the record; after that a subclass takes each level through IsWithinReach,
 * MarkLevel, CountWord and BreakRow. The goal of the level must be set before any of the row is
 * judged, because GoalReached compares against it.
 */
#include "events/streaks/StreakHandlerBase.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/scene/Type.h"
#include "net/ServerHandler.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

DESCRIBE(StreakHandlerBase, WGEventHandler) {
  Field("lastLevel", &Described::lastLevelShowAt).Mark("kept");
  Field("levelsLapsed", &Described::levelsLapsedSinceLastShown).Mark("kept");
  Field("eventPrompted", &Described::eventPrompted).Mark("kept");
}

// ---- the record ----

void StreakHandlerBase::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData(record->eventData);
  if (!kept_.LoadFor(*record)) {
    // Needs the knobs that ParseEventData has just read: a new record may start from
    // levelInterval.
    GenerateNewData();
    SaveData();
  }
  if (IsLevelInPlay()) OnGameSceneInit();
}

void StreakHandlerBase::UpdateProgress() {
  LastProgress().SetSeconds(static_cast<int>(ServerHandler::UnixServerTime()) + curPriorityOffset);
  ShowProgress();
}

// ---- the level ----

int StreakHandlerBase::LevelNumber() {
  return PlayingLevel::GetCurrentPlayerLevelNumber();
}

int StreakHandlerBase::AnswerLines() {
  const WordRegion* const board = WordRegion::instance();
  return board ? static_cast<int>(board->lines.size()) : 0;
}

bool StreakHandlerBase::IsWithinReach() {
  // The first word only begins a row, so a goal of 5 needs 6 hidden answers. With 5 left, the
  // level is passed on.
  const auto left = std::ranges::count(WordRegion::instance()->lines, false, &LineWord::isShown);
  if (GoalReached() || left - 1 >= currentStreakGoal) return true;
  putOffAt_ = LevelNumber();
  lastLevelShowAt = -999;
  // The interval counts as over, so the next level qualifies at once, while putOffAt_ bars this
  // one.
  levelsLapsedSinceLastShown = levelInterval;
  SaveData();
  return false;
}

bool StreakHandlerBase::IsStreakLevel(int level) const {
  return level == lastLevelShowAt && IsCurrentModeEqualsModeWithStreak();
}

bool StreakHandlerBase::CanEngageWithEvent() {
  // MarkLevel sets the lapsed count to 0, so from then on it is IsStreakLevel that keeps the level
  // engaged.
  return !PlayerHooks::Get().playingDailyChallenge() && !IsEventExpired() &&
         LevelNumber() != putOffAt_ &&
         (levelsLapsedSinceLastShown >= levelInterval || IsStreakLevel(LevelNumber()));
}

void StreakHandlerBase::MarkLevel() {
  lastLevelShowAt = LevelNumber();
  const auto [mode, pack] = PlayedMode::Now();
  lastMode = mode, lastPack = pack;
  levelsLapsedSinceLastShown = 0;
}

void StreakHandlerBase::CountWord() {
  // exchange gives the old flag: false for the first word, which therefore adds nothing.
  if (std::exchange(inStreak, true) && !GoalReached()) ++currentStreak;
}

void StreakHandlerBase::BreakRow() {
  inStreak = false;
  if (!GoalReached()) currentStreak = 0;
}

// ---- windows ----

bool StreakHandlerBase::HasNews() {
  return !eventPrompted && CanEngageWithEvent();
}

void StreakHandlerBase::PromptOnce() {
  if (eventPrompted || !IsItsDay()) return;
  eventPrompted = true;
  ShowPopup();
}

void StreakHandlerBase::ShowPopup() {
  MetaGame().ShowWindow(keys_.popup);
}

std::string StreakHandlerBase::DescribeForDebugging(std::string_view state) const {
  return Concat("last streak level: ", lastLevelShowAt, " (", lastMode, " ", lastPack, ")\n", state,
                "\nJSON KNOB DATA\n", myEvent->eventData.WritePretty());
}
