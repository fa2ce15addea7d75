#include "events/streaks/StreakHandlerBase.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/EventData.h"
#include "net/ServerHandler.h"
#include "words/board/WordRegion.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(StreakHandlerBase, WGEventHandler) {}

// ---- the record ----

void StreakHandlerBase::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData(record->eventData);
  const Json saved = CKeystash::GetJson(keys_.record);
  if (CheckNeedsNewData(saved)) {
    GenerateNewData();
    SaveData();
  } else {
    LoadPersistantData(saved);
  }
  if (IsLevelInPlay()) OnGameSceneInit();
}

bool StreakHandlerBase::CheckNeedsNewData(const Json& saved) const {
  return saved["id"].Text() != ToText(myEvent->id);
}

void StreakHandlerBase::LoadPersistantData(const Json& saved) {
  lastLevelShowAt = saved["lastLevel"].Int();
  levelsLapsedSinceLastShown = saved["levelsLapsed"].Int();
  eventPrompted = saved["eventPrompted"].Bool();
  lastModeShowAt = {static_cast<GameplayMode>(saved[keys_.mode].Int(1)),
                    saved[keys_.secondaryMode].Text()};
}

void StreakHandlerBase::WriteData(Json& saved) const {
  const std::string& pack = lastModeShowAt.secondaryId;
  saved.Set("id", myEvent->id)
      .Set("lastLevel", lastLevelShowAt)
      .Set("levelsLapsed", levelsLapsedSinceLastShown)
      .Set("eventPrompted", eventPrompted)
      .Set(keys_.mode, static_cast<int>(lastModeShowAt.mode))
      .Set(keys_.secondaryMode, pack.empty() ? Json() : Json(pack));
}

void StreakHandlerBase::SaveData() {
  Json saved;
  WriteData(saved);
  CKeystash::SetString(keys_.record, saved.Write());
  CKeystash::Save();
}

int StreakHandlerBase::LastProgressTimestamp() {
  return Prefs::GetInt(keys_.lastProgress);
}

void StreakHandlerBase::UpdateProgress() {
  Prefs::SetInt(keys_.lastProgress,
                static_cast<int>(ServerHandler::UnixServerTime()) + curPriorityOffset);
  WGEventHandler::UpdateProgress();
}

// ---- the level ----

int StreakHandlerBase::LevelNumber() {
  return PlayingLevel::GetCurrentPlayerLevelNumber();
}

int StreakHandlerBase::AnswerLines() {
  const WordRegion* const board = WordRegion::instance();
  return board ? static_cast<int>(board->lines.size()) : 0;
}

bool StreakHandlerBase::IsStreakLevel(int level) const {
  return level == lastLevelShowAt && IsCurrentModeEqualsModeWithStreak();
}

bool StreakHandlerBase::CanEngageWithEvent() {
  return levelsLapsedSinceLastShown >= levelInterval || IsStreakLevel(LevelNumber());
}

void StreakHandlerBase::MarkLevel() {
  lastLevelShowAt = LevelNumber();
  lastModeShowAt = PlayedMode::Now();
  levelsLapsedSinceLastShown = 0;
}

void StreakHandlerBase::CountWord() {
  if (std::exchange(inStreak, true) && !GoalReached()) ++currentStreak;
}

void StreakHandlerBase::BreakRow() {
  inStreak = false;
  if (!GoalReached()) currentStreak = 0;
}

// ---- windows ----

void StreakHandlerBase::PromptOnce() {
  if (eventPrompted || !IsItsDay()) return;
  eventPrompted = true;
  ShowPopup();
}

void StreakHandlerBase::ShowPopup() {
  MetaGame().ShowWindow(keys_.popup, false);
}

std::string StreakHandlerBase::DescribeForDebugging(std::string_view state) const {
  return Concat("last streak level: ", lastLevelShowAt, " (", lastModeShowAt.mode, " ",
                lastModeShowAt.secondaryId, ")\n", state, "\nJSON KNOB DATA\n",
                myEvent->eventData.WritePretty());
}
