#pragma once
// Nothing uses this yet. Gives its image the picture behind the present scene, after each scene
// change: what fades over the screen then looks like the screen itself. The picture is the one
// tagged "background_image".

#include "engine/scene/Component.h"

enum class LoadKind;
class Scene;

class FadeToBGTag : public Component {
 public:
  void OnCreated() override;

 private:
  void OnSceneLoaded(Scene* scene, LoadKind kind);
};
