#include "games/pairs/PSQFeatureMenu.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQFeatureMenu, WGFeatureMenu) {
  FIELDS(quitIcon, homeImage);
}

// The list hides itself while it is empty.
void PSQFeatureMenu::SetupMenuItems() {
  if (homeImage && MetaGame().getActiveSceneType() == SceneType::Lobby)
    homeImage->SetSprite(quitIcon);
  SetupItem(FeatureMenuEntry::AdControl);
}

}  // namespace KVQ::Pairsnap
