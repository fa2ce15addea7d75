// Behind a level lies the landscape of the forest that the player is growing.

#include "engine/ui/graphics/Image.h"
#include "engine/ui/layout/FitScreen.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "ui/stage/StagePart.h"
#include "words/flow/MainController.h"

namespace Groveline {

class GVQDynamicBackground : public Component {
 public:
  Ref<Image> backgroundImage;
  std::vector<std::string> backgroundTextures;  // by landscape; names, so that only one is loaded

  void SetCurrentForestBackground() {
    const auto landscape = static_cast<size_t>(GVQForestManager::Instance()->CurrentBGType());
    backgroundImage->SetSprite(
        backgroundTextures[landscape < backgroundTextures.size() ? landscape : 0]);
  }
  void OnStart() override {
    // The copy that covers a change of scene is ready as it is.
    if (!object()->GetAbove<MainController>()) return;
    backgroundImage->object()->Add<FitScreen>();
    SetCurrentForestBackground();
  }
};

DESCRIBE(GVQDynamicBackground, Component) {
  REQUIRED(backgroundImage, backgroundTextures);
}
static const StagePart dynamicBackgroundPart(kForestGame, StagePart::Behind, 0,
                                             "games/forest/level/Background");

}  // namespace Groveline
