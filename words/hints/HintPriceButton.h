#pragma once
// A button that shows what its hint costs. Base of the three hint buttons beside the letter wheel.

#include "common/controls/MyButton.h"

class HintPriceButton : public MyButton {
 public:
  Ref<Label> hintCostText;
  Ref<SceneObject> coinIcon;        // beside a number, not beside "FREE"
  Ref<SceneObject> seasonPassIcon;  // shown while the plus pass is held

  virtual void UpdateDisplay() = 0;

  void OnStart() override;

 protected:
  void ShowPrice(std::string_view text);  // and the badge of the pass
};
