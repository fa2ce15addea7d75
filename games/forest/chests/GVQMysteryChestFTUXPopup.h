#pragma once
// Explains the first mystery chest: what it is, and then, beside its word, how to get it.

#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

namespace Groveline {

class GVQMysteryChestFTUXPopup : public WGHintButtonDemoPopup {
 public:
  Ref<SceneObject> ftux_window, tip_window;
  Ref<SceneObject> tip_left, tip_right;  // the tip stays between them
  Ref<Button> letsGoBtn, gotBtn;

  void ShowTip();
  void OnStart() override;
  void OnUpdate() override { PlaceTip(); }

 private:
  void PlaceTip();
};

}  // namespace Groveline
