// For scripts: the words that carry a chest.

#include "engine/play/Driver.h"
#include "games/forest/chests/GVQMysteryChestUI.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

namespace Groveline {

// Lists only chests still available on the board, each with its word's answer and its cell.
// Without a board it answers with an error, not with an empty list.
static DriverAnswer ListChests(Driver&, const std::string&) {
  const GVQMysteryChestUI* const board = GVQMysteryChestUI::Instance();
  if (!board) return DriverAnswer::Error("no level of the forest game is being played");
  std::vector<Json> lines;
  // The index advances inside the condition, so chests that are skipped count too and it stays the
  // position in mysteryChestTiles. The word is looked up only after the chest has proved
  // available.
  for (int index = 0; const MysteryChest& chest : board->mysteryChestTiles)
    if (board->IsChestTileAvailable(index++))
      lines.push_back(Json()
                          .Set("word", WordRegion::instance()->lines[chest.LineWord]->answer)
                          .Set("cell", chest.CellIndex));
  return DriverAnswer::Of(lines);
}

static const DriverCommand command("chests", "", "lists the mystery chests on the board",
                                   ListChests);

}  // namespace Groveline
