#include "events/dice/DiceProgress.h"

#include "app/player/JoinedSetting.h"
#include "events/frame/kit/EventData.h"

#include <algorithm>

namespace SnakesAndLaddersEvent {

DESCRIBE(StarterDicePackStatus) {
  Field("shown", &StarterDicePackStatus::IsShown);
  Field("purchased", &StarterDicePackStatus::IsPurchased);
  Field("time", &StarterDicePackStatus::StartTime);
}

DESCRIBE(MovingDiceRollProgress) {
  Field("word_index", &MovingDiceRollProgress::LinewordIndex);
  Field("cell_index", &MovingDiceRollProgress::CellIndex);
  Field("last_level", &MovingDiceRollProgress::LastLevel).Mark("least", "0");
  Field("collected", &MovingDiceRollProgress::IsCollected);
  Field("missed", &MovingDiceRollProgress::IsMissed);
}

DESCRIBE_AS("SnakesAndLadders.Progress", EventProgress) {
  Field("dice_balance", &EventProgress::DiceBalance).Mark("least", "0");
  Field("dice_rolled", &EventProgress::DiceRolled);
  Field("dice_bought", &EventProgress::DiceBought).Mark("least", "0");
  Field("gift_due", &EventProgress::GiftDue);
  Field("gift_once", &EventProgress::GiftOnce).Mark("if any");
  Field("timestamp", &EventProgress::Timestamp).Mark("run", "timestamp");
  Field("last_prg_timestamp", &EventProgress::LastProgressTimestamp);
  Field("boards", &EventProgress::Boards);
  Field("starter_pack_status", &EventProgress::StarterPackStatus).Mark("folded");
  Field("dice_progress", &EventProgress::DiceRollProgress).Mark("folded");
}

// A die that was used on one device is gone on the other, so what it was used for comes along.
static const JoinedSetting pawns(EventProgress::kKey, [](const Json& own, const Json& other) {
  const bool isFurther = own["timestamp"] == other["timestamp"] &&
                         own["dice_rolled"].Int() < other["dice_rolled"].Int();
  if (!isFurther) return own;
  return Json(own).Set("dice_rolled", other["dice_rolled"]).Set("boards", other["boards"]);
});

float Board::GetPercentProgress() const {
  return static_cast<float>(CurrentNumberSpace) / static_cast<float>(Definition->MaxSpaceCount);
}

std::string Board::ToString() const {
  return Json().Set("num", CurrentNumberSpace).Set("seen", IsSeen).Write();
}

void Board::LoadProgress(std::string_view text) {
  const EventData kept{Json(text)};
  kept.Read("num", CurrentNumberSpace, 0, Definition->MaxSpaceCount);
  kept.Read("seen", IsSeen);
}

std::string ToText(const BoardList& boards) {
  Json list = Json::EmptyArray();
  for (const Board& board : boards) list.Add(board.ToString());
  return list.Write();
}

bool FromText(std::string_view text, BoardList& boards) {
  const Json list = Json::Parse(text).value_or(Json());
  for (size_t i = 0; i < std::min(list.size(), boards.size()); ++i)
    boards[i].LoadProgress(list[i].Text());
  return list.IsArray();
}

EventProgress::EventProgress() {
  for (const BoardDefinition& definition : Econ::BoardDefinitions) Boards.push_back({&definition});
}

}  // namespace SnakesAndLaddersEvent
