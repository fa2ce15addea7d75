#include "events/dice/DiceProgress.h"

#include "app/player/CKeystash.h"
#include "app/player/PrefsSerializationManager.h"
#include "events/frame/kit/EventData.h"

#include <algorithm>
#include <climits>

namespace SnakesAndLaddersEvent {

static constexpr std::string_view kKey = "snl_evt_prg";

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

EventProgress::EventProgress(int timestamp) : Timestamp(timestamp) {
  for (const BoardDefinition& definition : Econ::BoardDefinitions) Boards.push_back({&definition});
}

void EventProgress::LoadFromJSON() {
  const EventData kept{Json(CKeystash::GetString(kKey))};
  kept.Read("dice_balance", DiceBalance, 0, INT_MAX);
  kept.Read("dice_rolled", DiceRolled);
  kept.Read("dice_bought", DiceBought, 0, INT_MAX);
  kept.Read("gift_due", GiftDue);
  kept.Read("timestamp", Timestamp);
  kept.Read("last_prg_timestamp", LastProgressTimestamp);
  const Json boards = kept["boards"].json();
  for (size_t i = 0; i < std::min(boards.size(), Boards.size()); ++i)
    Boards[i].LoadProgress(boards[i].Text());

  const EventData offer = kept["starter_pack_status"], die = kept["dice_progress"];
  offer.Read("shown", StarterPackStatus.IsShown);
  offer.Read("purchased", StarterPackStatus.IsPurchased);
  offer.Read("time", StarterPackStatus.StartTime);
  die.Read("word_index", DiceRollProgress.LinewordIndex);
  die.Read("cell_index", DiceRollProgress.CellIndex);
  die.Read("last_level", DiceRollProgress.LastLevel, 0, INT_MAX);
  die.Read("collected", DiceRollProgress.IsCollected);
  die.Read("missed", DiceRollProgress.IsMissed);
}

// What is nested is kept as text within the text.
void EventProgress::SaveToJSON() {
  Json boards = Json::EmptyArray(), offer, die, kept;
  for (const Board& board : Boards) boards.Add(board.ToString());
  offer.Set("shown", StarterPackStatus.IsShown)
      .Set("purchased", StarterPackStatus.IsPurchased)
      .Set("time", ToText(StarterPackStatus.StartTime));
  die.Set("word_index", DiceRollProgress.LinewordIndex)
      .Set("cell_index", DiceRollProgress.CellIndex)
      .Set("last_level", DiceRollProgress.LastLevel)
      .Set("collected", DiceRollProgress.IsCollected)
      .Set("missed", DiceRollProgress.IsMissed);
  kept.Set("dice_balance", DiceBalance)
      .Set("dice_rolled", DiceRolled)
      .Set("dice_bought", DiceBought)
      .Set("gift_due", GiftDue)
      .Set("timestamp", Timestamp)
      .Set("last_prg_timestamp", LastProgressTimestamp)
      .Set("boards", boards.Write())
      .Set("starter_pack_status", offer.Write())
      .Set("dice_progress", die.Write());
  CKeystash::SetString(kKey, kept.Write());
  PrefsSerializationManager::SaveKeystash();
}

void EventProgress::Delete() {
  CKeystash::DeleteKey(kKey);
}

}  // namespace SnakesAndLaddersEvent
