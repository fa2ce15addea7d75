#pragma once
// What the end of a word level brings. The player may have solved it on one of his devices, and win
// it on several: what is drawn while there is one is the same on each of them, and what is paid
// comes once. The board has one around each step of that end, so nobody who pays there needs his
// own. Only who pays between those steps does, after a wait or a tap:
//
//   const LevelPrizes prizes(*board.gameLevel);

#include "app/due/SameDraw.h"
#include "app/player/Ledger.h"
#include "words/levels/GameLevel.h"

class LevelPrizes {
 public:
  explicit LevelPrizes(GameLevel& level)
      : draw_(level.IdOfPrizes()), comesOnce_(level.IdOfPrizes()) {}

 private:
  const SameDraw draw_;
  const Ledger::Once comesOnce_;
};
