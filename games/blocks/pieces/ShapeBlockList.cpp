/*
 * Collects the shape templates of a folder into a list sorted by id and finds one by its id; each
 * template needs a ShapeInfo, and an unknown id gives null.
 */
#include "games/blocks/pieces/ShapeBlockList.h"

#include "engine/scene/Resources.h"
#include "games/blocks/pieces/ShapeInfo.h"

namespace Tessarock {

ShapeBlockList ShapeBlockList::Load(std::string_view folder) {
  ShapeBlockList list;
  for (SceneObject* const shape : Resources::Templates(folder))
    list.ShapeBlocks.push_back({shape->Get<ShapeInfo>()->shapeId, shape});
  std::ranges::sort(list.ShapeBlocks, {}, &ShapeBlockSpawn::BlockID);
  return list;
}

SceneObject* ShapeBlockList::Find(int shapeId) const {
  const auto found = std::ranges::find(ShapeBlocks, shapeId, &ShapeBlockSpawn::BlockID);
  return found == ShapeBlocks.end() ? nullptr : found->shapeBlock;
}

}  // namespace Tessarock
