#pragma once
// The bow below the wheel: its string snaps forward with each shot, and is drawn again.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

namespace KVQ::Minigames::ArrowWheel {

class WordBow : public Component {
 public:
  SpriteRef drawnSprite, releasedSprite;
  Ref<SceneObject> staticArrow;  // the one on the string
  float releaseTime = 0.01f, redrawTime = 0.35f;
  ClipRef clip;

  void OnFire();
  void PlaySound() const;

  void OnCreated() override;

 private:
  Routine OnRelease();
  Routine ReDraw();
  void Show(const SpriteRef& sprite) const;

  Ref<Image> bowImage;
};

}  // namespace KVQ::Minigames::ArrowWheel
