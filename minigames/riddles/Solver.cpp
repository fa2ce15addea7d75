// How the driver's `solve` plays Two Emojis: a move is a letter.

#include "engine/play/Driver.h"
#include "minigames/frame/Hands.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"

namespace KVQ::Minigames::TwoEmojis {

// Walks the answer from the left and spends a move on each letter placed. Tapping a wrong block
// also empties the later ones that aren't hinted, so the first empty cell is again the one at i.
DriverAnswer TwoEmojisManager::Solve(Hands& hands, int moves) {
  const std::string wanted = currentLevel.StrippedAnswer();
  for (size_t i = 0; i < wanted.size() && moves > 0 && !decided(); ++i) {
    const TwoEmojisAnswer* const block = Ui().answerBlocks[i];
    if (block->letter == wanted[i]) continue;
    if (block->letter && !hands.Tap(block->name())) return DriverAnswer::Error("a letter stays");
    // Letters go back one by one and input is refused meanwhile, so a tile tapped too early would
    // be ignored.
    hands.Await([] { return !Ui().ShouldDisable(); });
    const TwoEmojisItem* const tile = Ui().FreeTile(wanted[i]);
    if (!tile || !hands.Tap(tile->name())) return DriverAnswer::Error("the tile was not taken");
    --moves;
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::TwoEmojis
