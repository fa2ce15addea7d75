#pragma once
// The bubble that explains the player's first tile. It goes after three seconds, or at a tap.

#include "engine/scene/Component.h"

class AlphabetFtuxTooltip : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> toolTipPick;  // its tail

  static Routine ShowAt(Ref<SceneObject> tile);  // once no popup covers the board

  void OnLateUpdate() override { Place(); }

 private:
  void Setup(SceneObject& tile);
  void Place();

  Ref<SceneObject> tile_;
};
