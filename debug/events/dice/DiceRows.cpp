#include "debug/panel/DebugPage.h"
#include "events/dice/SnakesAndLaddersEventHandler.h"

static auto AddRolls(int rolls) {
  return [rolls](SnakesAndLaddersEventHandler& dice) { dice.RewardDiceRolls(rolls); };
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Snakes and Ladders");
  rows.Shows("DiceRolls", "Dice Rolls", -1, &SnakesAndLaddersEventHandler::GetDiceBalance);
  rows.Button("DiceRollsUp1", "+1", 1, AddRolls(1));
  rows.Button("DiceRollsUp10", "+10", 2, AddRolls(10));
  rows.Button("DiceRollsDown1", "-1", 3, AddRolls(-1));
  rows.Button("DiceRollsDown10", "-10", 4, AddRolls(-10));
  for (int board = 1; board <= 5; ++board)
    rows.Button(Concat("SetBoard", board), Concat("Set Board ", board), 4 + board,
                [board](SnakesAndLaddersEventHandler& dice) { dice.Hack_ShowBoard(board - 1); });
  rows.Button("SetBoardProgress80Percent", "Set Board Progress 80%", 10,
              [](SnakesAndLaddersEventHandler& dice) {
                SnakesAndLaddersEventHandler::Board& board = dice.GetCurrentBoard();
                board.CurrentNumberSpace = board.Definition->MaxSpaceCount * 80 / 100;
              });
});
