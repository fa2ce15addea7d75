#pragma once
// A Challenge level was given up: what is left of its goals, and the choice between playing on and
// starting over for a life.

#include "engine/scene/Component.h"

namespace Tessarock {

class TKQGameOverScreen : public Component {
 public:
  SceneObject* goalDisplayIconMoldkit = nullptr;
  Ref<SceneObject> displayContainer;
  Ref<Button> buttonKeepPlaying, buttonRestartLevel;
  Ref<Label> labelLifeDeductionAmt;
  Ref<SceneObject> groupLabelLifeDeduction;
  Ref<Graphic> background;
  Ref<FadeGroup> contentGroup;

  void OnStart() override;

 private:
  void OnClickKeepPlaying();
  void OnClickRestartLevel();
};

}  // namespace Tessarock
