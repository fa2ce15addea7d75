#pragma once
// The meadow behind lobby and board. On the board, day turns to dusk once the level has sent its
// last pet.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace Pawlexa {

class PWQBackground : public Component {
 public:
  Ref<Image> bgLayer1, bgLayer2;  // the second lies over the first
  // Sprites by name: each is large, and loaded only when it shows.
  std::string imgHome, imgGameDay, imgGameDusk;

  void OnTileRefillStateChanged(bool isRefillable);

  void OnStart() override;

 private:
  Tween tweenSeq;
};

}  // namespace Pawlexa
