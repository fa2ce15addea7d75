#include "games/rescue/board/PWQGameUIResizer.h"

#include "engine/ui/layout/Row.h"
#include "games/rescue/board/PWQGameUIController.h"

namespace Pawlexa {

DESCRIBE(PWQGameUIResizer, Component) {
  REQUIRED(contentSafeAreaTransform, columnLayoutGroup);
  FIELDS(tilePadding, maxTileSize);
}

void PWQGameUIResizer::OnStart() {
  PWQGameUIController::Instance()->OnLevelCreated.Add(this, [this] {
    isLevelInitialized = true;
    Recalculate();
  });
}

void PWQGameUIResizer::Recalculate() {
  const PWQGameUIController& board = *PWQGameUIController::Instance();
  const float needed = maxTileSize.y * float(board.currentData->TallestColumn());
  const float room = contentSafeAreaTransform->height();
  const Vec2 size = needed > room ? maxTileSize * (room / needed) : maxTileSize;
  currentTileSize = size;
  columnLayoutGroup->SetSpacing(tilePadding.x + size.x);

  for (const auto& column : board.currentColumns) {
    const float pitch = tilePadding.y + size.y;
    // Tiles that are falling into the right slots already may go on.
    if (std::exchange(column->pixelsPerTile, pitch) == pitch) continue;
    for (size_t i = 0; i < column->myTiles.size(); ++i) {
      PWQGameTile& tile = *column->myTiles[i];
      if (tile.object()->IsBelow(board.petAnimationTransform)) continue;  // on its way out
      tile.SetDimension(size.x, size.y);
      tile.StandAt(column->SlotHeight(i));
    }
  }
  // A pet's feet reach the ground when its tile is in the lowest slot.
  for (SceneObject* const mark : {board.petEscapeTransform.get(), board.petCaptureTransform.get()})
    mark->SetPosition({mark->position().x, size.y / 2});
  Resized();
}

}  // namespace Pawlexa
