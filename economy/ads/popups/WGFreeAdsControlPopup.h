#pragma once
// Thanks the player for the video that keeps ads away for the next levels.

#include "engine/scene/Component.h"

class WGFreeAdsControlPopup : public Component {
 public:
  // All optional.
  Ref<Label> title, description, continueText;
  Ref<Button> continueButton;

  void OnEnabled() override;
};
