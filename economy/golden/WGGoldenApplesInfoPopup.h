#pragma once
// Tells how golden apples are won and what they are good for. All of it stands in its template; in
// a daily challenge it leaves out what only levels pay.

#include "engine/scene/Component.h"

class WGGoldenApplesInfoPopup : public Component {
 public:
  Ref<SceneObject> onlyInLevels;

  void OnEnabled() override;
};
