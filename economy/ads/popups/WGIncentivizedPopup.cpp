#include "economy/ads/popups/WGIncentivizedPopup.h"

#include "app/timing/FrameSkipper.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "net/PanelryNetworkedButton.h"

using This = WGIncentivizedPopup;

static const auto described = Describe<This, WGFreeHintPopup>("WGIncentivizedPopup")
                                  .Required("videoOverlayImage", &This::videoOverlayImage)
                                  .Required("videoNotAvailableText", &This::videoNotAvailableText)
                                  .Field("watchVideoPopup", &This::watchVideoPopup)
                                  .Field("allIncenvtivesPopup", &This::allIncenvtivesPopup)
                                  .Field("FreeHintVideoButton", &This::FreeHintVideoButton);

void This::SetUp() {
  if (watchVideoPopup) watchVideoPopup->SetActive(true);
  if (allIncenvtivesPopup) allIncenvtivesPopup->SetActive(false);
  if (FreeHintVideoButton) Button_FreeHint = FreeHintVideoButton;
  WGFreeHintPopup::SetUp();
  GetOrAdd<FrameSkipper>()->framesToSkip = 15;
}

void This::CheckUI() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  ToggleVideoUI(plugin && plugin->IsVideoAvailable() && RewardedVideo::Offered());
}

void This::ToggleVideoUI(bool ready) {
  videoOverlayImage->SetActive(!ready);
  videoNotAvailableText->SetActive(!ready);
  Button_FreeHint->object()->SetActive(ready);
}
