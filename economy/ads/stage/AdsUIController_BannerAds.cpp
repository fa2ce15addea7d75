#include "economy/ads/stage/AdsUIController_BannerAds.h"

#include "app/NotificationCenter.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/data/Log.h"
#include "engine/ui/Screen.h"
#include "ui/stage/StagePlace.h"

#include <cmath>

using This = AdsUIController_BannerAds;

static const auto described =
    Describe<This, Component>("AdsUIController_BannerAds")
        .Required("adsRegion", &This::adsRegion)
        .Field("adsRegionCanvas", &This::adsRegionCanvas)
        .Field("dontResizeAgainOnceShown", &This::dontResizeAgainOnceShown);

void This::OnCreated() {
  if (auto* const controller = AdsUIController::Instance()) controller->bannerController = this;
}

void This::Init() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!plugin || std::exchange(hasInit, true)) return;
  plugin->BannerAdsStateChanged.Add(this, &This::OnBannerStateChanged);
  // The banner's height follows the window's.
  Screen::resized.Add(this, [this] {
    auto* const plugin = ApplovinMaxPlugin::Instance();
    if (plugin && adsRegion->active()) plugin->ApplyBannerToNewScene();
  });
}

void This::ShowOrHideBanner() {
  Init();
  auto* const plugin = ApplovinMaxPlugin::Instance();
  const auto* const controller = AdsUIController::Instance();
  if (!plugin) return;
  if (controller && controller->BannerAdsAllowed())
    plugin->ShowBanner();
  else
    plugin->HideBanner();
}

void This::OnBannerStateChanged(bool isShowing) {
  if (isShowing) AdjustSize(ApplovinMaxPlugin::Instance()->BannerDimensions().size().y);
  BannerAdStateChange(isShowing);
}

void This::AdjustSize(float height) {
  SceneObject* const place = adsRegion->parent();
  place->SetSizeDelta({place->sizeDelta().x, std::trunc(height)});
  NotificationCenter::DefaultCenter()->PostNotification(AdsUIController::Instance(),
                                                        AdsUIController::Event_OnCanvasResized);
}

void This::BannerAdStateChange(bool state) {
  auto* const controller = AdsUIController::Instance();
  if (!controller) return;
  if (state && !controller->BannerAdsAllowed()) {
    Log::Warning("AdsUIController: Heyzap had non-zero banner dimensions when !BannerAdsAllowed");
    ApplovinMaxPlugin::Instance()->HideBanner();
  }
  if (state || !dontResizeAgainOnceShown) adsRegion->SetActive(state);
  if (auto* const place = adsRegion->parent()->Get<StagePlace>()) place->Refresh();
  controller->onAdToggled();
}

float This::GetBannerHeight() const {
  return adsRegion->active() ? adsRegion->height() : 0;
}

float This::GetBannerCanvasHeight() const {
  if (adsRegionCanvas) return adsRegionCanvas->height();
  const SceneObject* root = adsRegion;
  while (root->parent()) root = root->parent();
  return root->height();
}
