#include "events/streaks/StreakHandlerBase.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/support/EncodableModel.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/EventData.h"
#include "net/ServerHandler.h"
#include "words/board/WordRegion.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(StreakHandlerBase, WGEventHandler) {
  Field("lastLevel", &Described::lastLevelShowAt).Mark("kept");
  Field("levelsLapsed", &Described::levelsLapsedSinceLastShown).Mark("kept");
  Field("eventPrompted", &Described::eventPrompted).Mark("kept");
}

// ---- the record ----

void StreakHandlerBase::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData(record->eventData);
  const Json saved = CKeystash::GetJson(keys_.record);
  if (CheckNeedsNewData(saved)) {
    GenerateNewData();
    SaveData();
  } else {
    DecodeKept(saved, *this);
  }
  if (IsLevelInPlay()) OnGameSceneInit();
}

bool StreakHandlerBase::CheckNeedsNewData(const Json& saved) const {
  return saved["id"].Text() != ToText(myEvent->id);
}

void StreakHandlerBase::SaveData() {
  CKeystash::SetJson(keys_.record, EncodeKept(*this, Json().Set("id", myEvent->id)));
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

bool StreakHandlerBase::IsStreakLevel(int level) const {
  return level == lastLevelShowAt && IsCurrentModeEqualsModeWithStreak();
}

bool StreakHandlerBase::CanEngageWithEvent() {
  return !IsEventExpired() &&
         (levelsLapsedSinceLastShown >= levelInterval || IsStreakLevel(LevelNumber()));
}

void StreakHandlerBase::MarkLevel() {
  lastLevelShowAt = LevelNumber();
  const auto [mode, pack] = PlayedMode::Now();
  lastMode = mode, lastPack = pack;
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
  MetaGame().ShowWindow(keys_.popup);
}

std::string StreakHandlerBase::DescribeForDebugging(std::string_view state) const {
  return Concat("last streak level: ", lastLevelShowAt, " (", lastMode, " ", lastPack, ")\n", state,
                "\nJSON KNOB DATA\n", myEvent->eventData.WritePretty());
}
