#pragma once
// Shows how far the hint meter is filled; when it is full, it trembles.

#include "engine/scene/Component.h"

#include <vector>

class HintMeterGameplayUI : public Component {
 public:
  std::vector<Ref<Image>> fillImages;  // one for each hint

  void UpdateHintMeterHints(int progress);

  void OnStart() override;

 private:
  Routine Shake();

  RoutineHandle shaking_;
};
