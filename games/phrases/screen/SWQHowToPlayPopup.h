#pragma once
// Writes what letters cost just now into the window of the rules.

#include "engine/scene/Component.h"

class SWQHowToPlayPopup : public Component {
 public:
  Ref<Label> constantCostText, vowelCostText;

  void OnStart() override;
};
