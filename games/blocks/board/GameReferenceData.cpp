/*
 * Looks up the shared templates, shapes and colours that board and tray are drawn with. Instance
 * finds the one component in its template and keeps it for later calls. GetBlockColor and Paint
 * both take a colour's place from IndexOf, so blockColors and blockMotifs must keep the same
 * order.
 */
#include "games/blocks/board/GameReferenceData.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Image.h"

namespace Tessarock {

DESCRIBE(GameReferenceData, Component) {
  REQUIRED(powerupBombShapeInfoMoldkit, powerupFillShapeInfoMoldkit, powerupTrashShapeInfoMoldkit,
           emptyGridCellTemplate, emptyBlockTemplate);
  FIELDS(shapeFolder, blockColors, blockMotifs);
}

// Beyond all lists for None and the rainbow.
static size_t IndexOf(BlockColorType type) {
  // The subtraction is unsigned, so a type that lies before Color1 wraps to a huge number, and one
  // test against a list's size covers both ends.
  return size_t(type) - size_t(BlockColorType::Color1);
}

GameReferenceData* GameReferenceData::Instance() {
  static Ref<GameReferenceData> data;
  if (!data)
    data = Resources::Template("games/blocks/board/ReferenceData")->Get<GameReferenceData>();
  return data;
}

const ShapeBlockList& GameReferenceData::shapeBlockList() const {
  // An empty list counts as unread, so a folder that yields no shapes is read again at the next
  // call.
  if (shapes_.ShapeBlocks.empty()) shapes_ = ShapeBlockList::Load(shapeFolder);
  return shapes_;
}

SceneObject* GameReferenceData::GetShapeMoldkitForPowerup(PowerUpType type) const {
  switch (type) {
    case PowerUpType::Trash:
      return powerupTrashShapeInfoMoldkit;
    case PowerUpType::Bomb:
      return powerupBombShapeInfoMoldkit;
    case PowerUpType::Fill:
      return powerupFillShapeInfoMoldkit;
  }
  return nullptr;
}

std::optional<BlockColor> GameReferenceData::GetBlockColor(BlockColorType type) const {
  if (type == BlockColorType::None || type == BlockColorType::ColorRainbow)
    return BlockColor{type, {}};
  if (IndexOf(type) >= blockColors.size()) return std::nullopt;
  return BlockColor{type, blockColors[IndexOf(type)]};
}

void GameReferenceData::Paint(Image& block, BlockColorType type) const {
  // The picture keeps its own alpha, so painting does not undo a fade.
  block.SetColor(GetBlockColor(type).value_or(BlockColor{}).colorValue.WithAlpha(block.color().a));
  if (const SceneObject* const motif = block.object()->Find("Motif"))
    motif->Get<Image>()->SetSprite(IndexOf(type) < blockMotifs.size() ? blockMotifs[IndexOf(type)]
                                                                      : SpriteRef());
}

}  // namespace Tessarock
