#pragma once
// Before each level: which pets wait to be rescued. Its play button wants a life, but takes none.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQLevelIntroPopup : public Component {
 public:
  static constexpr size_t MAX_PORTRAITS = 8;

  Ref<Label> titleText, infoText;
  Ref<Button> closeButton, playButton;
  Ref<SceneObject> petsGrid;
  SceneObject* petPortraitMoldkit = nullptr;

  void OnPlayButtonClicked();
  void OnCloseButtonClicked();

  void OnStart() override;
};

}  // namespace Pawlexa
