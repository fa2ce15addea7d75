#pragma once
// Nothing opens this window yet. The free-coins popup for layouts that show its button only while
// there is a video to play.

#include "economy/ads/popups/WGFreeHintPopup.h"

class WGIncentivizedPopup : public WGFreeHintPopup {
 public:
  Ref<SceneObject> videoOverlayImage, videoNotAvailableText;  // while there is none
  Ref<SceneObject> watchVideoPopup, allIncenvtivesPopup;      // optional; the second is hidden
  Ref<PanelryNetworkedButton> FreeHintVideoButton;            // none: Button_FreeHint

  void SetUp() override;
  void CheckUI();
  void ToggleVideoUI(bool ready);

 protected:
  void UpdateLogic() override { CheckUI(); }
};
