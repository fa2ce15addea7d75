#pragma once
// What the word board asks of features that it does not know. Each plugs itself in from its own
// .cpp:
//
//   static const Step chests(kWordGames, BoardHooks::Get().occupiedLines, 20,
//                            [](const WordRegionBase&, std::vector<int>& lines) { ... });
//
// The driver's command `order BoardHooks` shows who comes when. To follow the play, use the hooks
// of WordRegion itself.

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

#include <string>
#include <vector>

class WordRegionBase;

struct BoardHooks {
  static inline Lasting<BoardHooks> Get;

  // Add the indices of the lines that carry something of yours.
  Steps<const WordRegionBase&, std::vector<int>&> occupiedLines{"BoardHooks.occupiedLines"};

  // A collectable letter tile lies on the board: a line that gives it up waits for its flight.
  Question<bool> letterTileOnBoard{"BoardHooks.letterTileOnBoard"};
};
