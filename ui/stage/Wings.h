#pragma once
// A bird in the distance: a few strokes of its wings, then it glides.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class Wings : public Component {
 public:
  SpriteRef up, down;

  void OnCreated() override;
  void OnUpdate() override;

 private:
  Ref<Image> bird_;
};
