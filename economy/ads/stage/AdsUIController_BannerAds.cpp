/*
 * Keeps the layout in step with the banner: it asks the plugin to show or hide it, and opens or
 * closes the strip when the plugin reports a change. An opening strip is first given the banner's
 * height, then switched on, and then the listeners are told. The object registers itself with
 * AdsUIController, through which others reach it. Init may be called repeatedly, since both
 * OnStart and ShowOrHideBanner do so.
 */
#include "economy/ads/stage/AdsUIController_BannerAds.h"

#include "app/NotificationCenter.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/data/Log.h"
#include "engine/ui/Screen.h"
#include "ui/stage/StagePlace.h"

#include <cmath>

DESCRIBE(AdsUIController_BannerAds, Component) {
  REQUIRED(adsRegion);
  FIELDS(adsRegionCanvas, dontResizeAgainOnceShown);
}

void AdsUIController_BannerAds::OnCreated() {
  if (auto* const controller = AdsUIController::Instance()) controller->bannerController = this;
}

void AdsUIController_BannerAds::Init() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  // The plugin is checked first, so hasInit stays false while there is none and a later call can
  // still subscribe. After that, the exchange keeps a second call from adding the handlers twice.
  if (!plugin || std::exchange(hasInit, true)) return;
  plugin->BannerAdsStateChanged.Add(this, &AdsUIController_BannerAds::OnBannerStateChanged);
  // The banner's height follows the window's.
  Screen::resized.Add(this, [this] {
    auto* const plugin = ApplovinMaxPlugin::Instance();
    if (plugin && adsRegion->active()) plugin->ApplyBannerToNewScene();
  });
}

void AdsUIController_BannerAds::ShowOrHideBanner() {
  Init();
  auto* const plugin = ApplovinMaxPlugin::Instance();
  const auto* const controller = AdsUIController::Instance();
  if (!plugin) return;
  if (controller && controller->BannerAdsAllowed())
    plugin->ShowBanner();
  else
    plugin->HideBanner();
}

void AdsUIController_BannerAds::OnBannerStateChanged(bool isShowing) {
  // Only a showing banner has its height taken over; a closing strip keeps its old size and is
  // just switched off.
  if (isShowing) AdjustSize(ApplovinMaxPlugin::Instance()->BannerDimensions().size().y);
  BannerAdStateChange(isShowing);
}

void AdsUIController_BannerAds::AdjustSize(float height) {
  SceneObject* const place = adsRegion->parent();
  // Cuts the fraction off, so a banner of 90.7 gives a strip of 90. The parent is sized because
  // the region fills it.
  place->SetSizeDelta({place->sizeDelta().x, std::trunc(height)});
  NotificationCenter::DefaultCenter()->PostNotification(AdsUIController::Instance(),
                                                        AdsUIController::Event_OnCanvasResized);
}

void AdsUIController_BannerAds::BannerAdStateChange(bool state) {
  auto* const controller = AdsUIController::Instance();
  if (!controller) return;
  if (state && !controller->BannerAdsAllowed()) {
    Log::Warning("AdsUIController: Heyzap had non-zero banner dimensions when !BannerAdsAllowed");
    ApplovinMaxPlugin::Instance()->HideBanner();
  }
  // With dontResizeAgainOnceShown, a false state leaves the region as it is, yet the refresh and
  // the callback below still happen.
  if (state || !dontResizeAgainOnceShown) adsRegion->SetActive(state);
  if (auto* const place = adsRegion->parent()->Get<StagePlace>()) place->Refresh();
  // Comes last, so that listeners such as ResizeForBannerAds measure with the region already
  // switched.
  controller->onAdToggled();
}

float AdsUIController_BannerAds::GetBannerCanvasHeight() const {
  if (adsRegionCanvas) return adsRegionCanvas->height();
  // Without a canvas of its own, climbs to the topmost object and takes that height.
  const SceneObject* root = adsRegion;
  while (root->parent()) root = root->parent();
  return root->height();
}
