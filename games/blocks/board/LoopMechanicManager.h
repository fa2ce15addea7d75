#pragma once
// Finds the closed paths of a new level's layout and gives each a direction, the same whenever that
// level is made again. The level manager calls it; the cells then draw the paths.

#include "app/KestrelSingleton.h"
#include "games/blocks/board/GridLayout.h"
#include "games/blocks/board/LevelMechanic.h"

namespace Tessarock {

class LoopMechanicManager : public KestrelSingletonSelfGenerating<LoopMechanicManager> {
 public:
  using Path = std::vector<int>;  // of nodes

  static LevelMechanicMetadata GetMetadata();  // with a fresh seed
  void SetupLoops(GridLayout& gridLayout, const LevelMechanicMetadata& mechRef);
  const std::vector<Path>& LoopList() const { return loopList; }  // Nothing calls this yet.

 private:
  std::vector<Path> loopList;
};

}  // namespace Tessarock
