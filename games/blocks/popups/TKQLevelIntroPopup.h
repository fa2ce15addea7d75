#pragma once
// Before a level: its number and its goals. Playing needs a life, but takes none.

#include "engine/scene/Component.h"

namespace Tessarock {

struct Goal;

class TKQLevelIntroPopup : public Component {
 public:
  Ref<Label> levelLabel;
  SceneObject* goalDisplayIconMoldkit = nullptr;
  Ref<SceneObject> displayContainer;
  Ref<Button> buttonClose, buttonProceed;

  static bool IsFirstTimeGoalShown(const Goal& goal);

  void OnCreated() override;
  void OnEnabled() override { Init(); }

 private:
  void Init();
  void OnCloseClicked();
  void OnProceedClicked();
};

}  // namespace Tessarock
