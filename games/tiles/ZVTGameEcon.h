#pragma once
// The economy of the letter-tile game: the shared one without a starter pack, unless the knobs
// bring it back, and the game's tables.

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "games/tiles/level/ZVTTables.h"

namespace KVQ::Tilewhirl {

class ZVTGameEcon : public GameEcon, public ZVTTables {
 public:
  ZVTGameEcon() { starterPackEnabled = false; }

  // Throws std::bad_cast in another game.
  static ZVTGameEcon* Instance() {
    GameEcon* const econ = App::getGameEcon();
    return econ ? &dynamic_cast<ZVTGameEcon&>(*econ) : nullptr;
  }
};

}  // namespace KVQ::Tilewhirl
