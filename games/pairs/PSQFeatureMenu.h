#pragma once
// The menu of the picture-pair game, in lobby and level. Of all features it lists only the way out
// of ads.

#include "engine/draw/Sprite.h"
#include "ui/menus/WGFeatureMenu.h"

namespace KVQ::Pairsnap {

class PSQFeatureMenu : public WGFeatureMenu {
 public:
  SpriteRef quitIcon;
  Ref<Image> homeImage;

 protected:
  void SetupMenuItems() override;
};

}  // namespace KVQ::Pairsnap
