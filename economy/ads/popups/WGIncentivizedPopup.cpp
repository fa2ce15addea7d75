/*
 * Shows the free-coins button only while a video can be played, and an overlay with a text
 * otherwise. The regular UpdateLogic leads to CheckUI, which boils the plugin's and
 * RewardedVideo's answers down to one flag for ToggleVideoUI.
 */
#include "economy/ads/popups/WGIncentivizedPopup.h"

#include "app/timing/FrameSkipper.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(WGIncentivizedPopup, WGFreeHintPopup) {
  REQUIRED(videoOverlayImage, videoNotAvailableText);
  FIELDS(watchVideoPopup, allIncenvtivesPopup, FreeHintVideoButton);
}

void WGIncentivizedPopup::SetUp() {
  if (watchVideoPopup) watchVideoPopup->SetActive(true);
  if (allIncenvtivesPopup) allIncenvtivesPopup->SetActive(false);
  // Swapped before the base SetUp, so that any use the base makes of Button_FreeHint meets this
  // layout's button.
  if (FreeHintVideoButton) Button_FreeHint = FreeHintVideoButton;
  WGFreeHintPopup::SetUp();
  GetOrAdd<FrameSkipper>()->framesToSkip = 15;
}

void WGIncentivizedPopup::CheckUI() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  // No plugin counts as no video.
  ToggleVideoUI(plugin && plugin->IsVideoAvailable() && RewardedVideo::Offered());
}

void WGIncentivizedPopup::ToggleVideoUI(bool ready) {
  videoOverlayImage->SetActive(!ready);
  videoNotAvailableText->SetActive(!ready);
  Button_FreeHint->object()->SetActive(ready);
}
