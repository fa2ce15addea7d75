#pragma once
// Nothing uses this yet. A button that explains itself, or another object, in a tooltip.

#include "common/controls/MyButton.h"

#include <string>

class DynamicToolTip;

class DynamicToolTipButton : public MyButton {
 public:
  bool topToolTip = true;         // above, else below
  Ref<SceneObject> toolTipOwner;  // none: this button
  std::string tooltipLocKey, toolTipText;

  void PlaceToolTip();
  void OnButtonClick() override;

 private:
  Ref<DynamicToolTip> currentToolTip;
};
