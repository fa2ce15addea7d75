// Behind a level lies the landscape of the forest that the player is growing.

#include "engine/ui/graphics/Image.h"
#include "games/forest/model/GVQForestManager.h"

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
  void OnStart() override { SetCurrentForestBackground(); }
};

static const auto described =
    Describe<GVQDynamicBackground, Component>("GVQDynamicBackground")
        .Required("backgroundImage", &GVQDynamicBackground::backgroundImage)
        .Required("backgroundTextures", &GVQDynamicBackground::backgroundTextures);

}  // namespace Groveline
