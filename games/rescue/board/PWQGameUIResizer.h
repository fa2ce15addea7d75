#pragma once
// Sizes the tiles of the pet-rescue board so that its tallest column fits the room there is, and
// puts each into its slot. It stands on that room, and so hears when the screen or a banner changes
// it.

#include "app/KestrelSingleton.h"

#include <optional>

class Row;

namespace Pawlexa {

class PWQGameUIResizer : public KestrelSingleton<PWQGameUIResizer> {
 public:
  Ref<SceneObject> contentSafeAreaTransform;
  Ref<Row> columnLayoutGroup;  // its columns have no width of their own
  Vec2 tilePadding;
  Vec2 maxTileSize{148, 152};
  Event<> Resized;

  Vec2 MaxTileSize() const { return maxTileSize; }  // Nothing calls this yet.
  Vec2 CurrentTileSize() const { return currentTileSize.value_or(maxTileSize); }
  void Recalculate();

  void OnStart() override;
  void OnResized() override {
    if (isLevelInitialized) Recalculate();
  }

 private:
  std::optional<Vec2> currentTileSize;
  bool isLevelInitialized = false;
};

}  // namespace Pawlexa
