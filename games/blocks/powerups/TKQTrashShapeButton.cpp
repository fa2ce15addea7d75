/*
 * Fits the power-up button to the tray instead of the board: while the mode is on, the tray's
 * pieces take no input and the overlay shows the tray. A level starts through Show, which leaves
 * the lock alone.
 */
#include "games/blocks/powerups/TKQTrashShapeButton.h"

#include "common/effects/shake.h"
#include "engine/ui/graphics/Image.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"

namespace Tessarock {

DESCRIBE(TKQTrashShapeButton, TKQPowerupShapeButton) {
  REQUIRED(hitboxDragIn, trashIconShake);
}

void TKQTrashShapeButton::Show() {
  object()->SetActive(true);
  RefreshPriceLabel();
  PreparePiece();
}

void TKQTrashShapeButton::Shake() {
  trashIconShake->ShakeNow();
}

void TKQTrashShapeButton::Wiggle() {
  // Ends a wiggle still under way, so that repeated calls don't pile up. The middle swing covers
  // 24 degrees in twice the time of the 12 degree ones, which keeps the speed even.
  Tween::KillAll(this, "wiggle");
  Sequence(this)
      .Append(Tween::Rotate(icon->object(), 12, 0.1f))
      .Append(Tween::Rotate(icon->object(), -12, 0.2f))
      .Append(Tween::Rotate(icon->object(), 0, 0.1f))
      .SetName("wiggle");
}

void TKQTrashShapeButton::OnModeEntered() {
  BlockShapeSpawner* const tray = BlockShapeSpawner::Instance();
  tray->SetInteractable(false);
  TKQGameplayUIHelper::ShowGameplayOverlay({tray->object(), object()});
}

void TKQTrashShapeButton::OnModeExit() {
  BlockShapeSpawner::Instance()->SetInteractable(true);
  TKQPowerupShapeButton::OnModeExit();
}

}  // namespace Tessarock
