#pragma once
// Nothing uses this yet. A boulder that rolls along the foot of the board and tells of each tile
// that it meets. Whoever lets it roll decides what becomes of the tiles.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQGameColumn;
class PWQGameTile;

class PWQBoulderActor : public Component {
 public:
  Ref<SceneObject> boulderRoot;
  Ref<Image> boulderImage;
  Ref<Particles> boulderEfx;
  float animationDuration = 1.5f;

  void ExecuteAction(const std::vector<Ref<PWQGameColumn>>& columnList,
                     const SceneObject* columnParent, Callback<void(PWQGameTile*)> onTileCollide,
                     Action onComplete);
};

}  // namespace Pawlexa
