#pragma once
// Where board and tray find their templates and the look of each colour. It stands in the template
// "games/blocks/board/ReferenceData", which is read but never copied.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "games/blocks/board/BlockColor.h"
#include "games/blocks/pieces/ShapeBlockList.h"
#include "games/blocks/powerups/PowerUpType.h"

#include <optional>

namespace Tessarock {

class GameReferenceData : public Component {
 public:
  static GameReferenceData* Instance();

  SceneObject* powerupBombShapeInfoMoldkit = nullptr;
  SceneObject* powerupFillShapeInfoMoldkit = nullptr;
  SceneObject* powerupTrashShapeInfoMoldkit = nullptr;
  SceneObject* emptyGridCellTemplate = nullptr;
  SceneObject* emptyBlockTemplate = nullptr;
  std::string shapeFolder;
  // Both for the standard colours, in their order. The motif tells them apart without colour.
  std::vector<Color> blockColors;
  std::vector<SpriteRef> blockMotifs;

  const ShapeBlockList& shapeBlockList() const;
  SceneObject* GetShapeMoldkitForPowerup(PowerUpType type) const;
  std::optional<BlockColor> GetBlockColor(BlockColorType type) const;  // white for None and rainbow
  // Tints the picture of a block, and gives its child "Motif" that of the colour.
  void Paint(Image& block, BlockColorType type) const;

 private:
  mutable ShapeBlockList shapes_;  // read when first asked for
};

}  // namespace Tessarock
