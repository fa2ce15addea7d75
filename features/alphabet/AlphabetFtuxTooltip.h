#pragma once
// The bubble that explains the player's first tile. It goes after three seconds, at a tap or with
// the tile.

#include "engine/scene/Component.h"

class CellThing;

class AlphabetFtuxTooltip : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> toolTipPick;  // its tail

  static Routine ShowAt(Ref<CellThing> tile);  // once no popup covers the board

  void OnLateUpdate() override { Place(); }

 private:
  void Setup(CellThing& tile);
  void Place();

  Ref<CellThing> tile_;
};
