// Gives testers the picker button, and the picker the tray's slots and the shapes.

#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "games/blocks/GYQPickerButton.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"

namespace Tessarock {

// Lets the picker work on the tray without knowing it. The one instance is static, so the pointer
// handed to the button stays valid after OnStart has returned.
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
  // The slot's own node gives the id by which the spawner destroys the piece; the refill is asked
  // for only after that.
  void Empty(SceneObject& slot) const override {
    BlockShapeSpawner::Instance()->DestroyShape(slot.Get<BlockSpawnerNode>()->spawnerId);
    BlockShapeSpawner::Instance()->FillShapeContainer();
  }
} tray;

class PickerOnTestDevices : public Component {
 public:
  void OnStart() override {
    // On other devices nothing is built, so the scene has no picker button there.
    if (!CompanyDevices::CompanyDevice()) return;
    Resources::Make("games/blocks/screens/Picker", object())->GetBelow<GYQPickerButton>()->puzzle =
        &tray;
  }
};

DESCRIBE(PickerOnTestDevices, Component) {}

}  // namespace Tessarock
