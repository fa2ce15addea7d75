#pragma once
// The trash button. Its can is dragged to a piece of the tray, or the piece to it. It never locks.

#include "games/blocks/powerups/TKQPowerupShapeButton.h"

class shake;

namespace Tessarock {

class TKQTrashShapeButton : public TKQPowerupShapeButton {
 public:
  Ref<SceneObject> hitboxDragIn;  // a piece dropped with the finger in here is thrown away
  Ref<shake> trashIconShake;

  SceneObject* HitboxDragIn() const { return hitboxDragIn; }
  void Show();
  void Shake();
  void Wiggle();  // at a piece that comes near

  void OnLevelInitialized(const Level&) override { Show(); }

 protected:
  void OnModeEntered() override;
  void OnModeExit() override;
};

}  // namespace Tessarock
