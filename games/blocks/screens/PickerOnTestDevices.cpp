// Gives testers the picker button, and the picker the tray's slots and the shapes.

#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"
#include "games/blocks/GYQPickerButton.h"
#include "games/blocks/Timberlyn.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"

namespace Tessarock {

class PickerOnTestDevices : public Component {
 public:
  void OnStart() override {
    if (CompanyDevices::CompanyDevice()) Resources::Make("games/blocks/screens/Picker", object());
  }
};

static const auto described = Describe<PickerOnTestDevices, Component>("PickerOnTestDevices");

static const struct Tray : GYQPickerButton::Puzzle {
  std::vector<SceneObject*> containers() const override {
    const auto& slots = BlockShapeSpawner::Instance()->ShapeContainers;
    return {slots.begin(), slots.end()};
  }
  std::vector<SceneObject*> shapes() const override {
    std::vector<SceneObject*> all;
    for (const ShapeBlockSpawn& shape : GameReferenceData::Instance()->shapeBlockList().ShapeBlocks)
      all.push_back(shape.shapeBlock);
    return all;
  }
  void Empty(SceneObject& slot) const override {
    BlockShapeSpawner::Instance()->DestroyShape(slot.Get<BlockSpawnerNode>()->spawnerId);
    BlockShapeSpawner::Instance()->FillShapeContainer();
  }
} tray;

static const Answer picks(kTimberlyn, GYQPickerButton::Hooks::Get().puzzle,
                          []() -> const GYQPickerButton::Puzzle* {
                            return BlockShapeSpawner::Instance() ? &tray : nullptr;
                          });

}  // namespace Tessarock
