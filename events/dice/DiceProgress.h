#pragma once
// What a player has of one run of snakes and ladders: dice, pawns, the starter offer and the die on
// the word board. The device holds the only copy.

#include "app/player/EventProgression.h"
#include "engine/data/DateTime.h"
#include "events/dice/DiceEcon.h"

namespace SnakesAndLaddersEvent {

struct Board {
  const BoardDefinition* Definition = nullptr;
  int CurrentNumberSpace = 0;  // 0: the pawn is not on it yet
  bool IsSeen = false;

  float GetPercentProgress() const;  // 0 to 1
  int WholePercent() const { return CurrentNumberSpace * 100 / Definition->MaxSpaceCount; }
  bool IsFinished() const { return CurrentNumberSpace == Definition->MaxSpaceCount; }
  int GetIndex() const { return static_cast<int>(Definition - Econ::BoardDefinitions.data()); }
  std::string ToString() const;
  void LoadProgress(std::string_view text);
};

// Kept as JSON text, and so is each board in it. What is read leaves the boards their definitions.
struct BoardList : std::vector<Board> {
  friend std::string ToText(const BoardList& boards);
  friend bool FromText(std::string_view text, BoardList& boards);
};

struct BoardSpaceReward {
  GiftRewardType RewardType = GiftRewardType::COINS;
  int RewardValue = 0;
};

struct DiceRollResult {
  int Point = 0;
  Board CurrentBoard;  // as the roll left it
  int StartSpace = 0;
  int EndSpace = 0;    // where the pips end
  int FinalSpace = 0;  // after a ladder or a snake
};

struct StarterDicePackStatus : EncodableModel {
  bool IsShown = false, IsPurchased = false;
  DateTime StartTime;  // UTC
};

struct MovingDiceRollProgress : EncodableModel {
  int LinewordIndex = 0, CellIndex = 0;
  int LastLevel = 0;  // on which a die last stood
  bool IsCollected = false, IsMissed = false;
};

class EventProgress : public EventProgression {
 public:
  EventProgress();

  static constexpr std::string_view kKey = "snl_evt_prg";
  std::string_view Key() const override { return kKey; }
  bool IsEnciphered() const override { return true; }

  int DiceBalance = Econ::DefaultDiceRolls, DiceRolled = 0;
  int DiceBought = 0;    // or given from elsewhere: what is left of them goes on to the next run
  int GiftDue = 0;       // the number of a finished board, from 1; 0: none
  std::string GiftOnce;  // see WonPrize
  int Timestamp = 0;     // of the run
  int LastProgressTimestamp = 0;
  BoardList Boards;
  StarterDicePackStatus StarterPackStatus;
  MovingDiceRollProgress DiceRollProgress;
};

}  // namespace SnakesAndLaddersEvent
