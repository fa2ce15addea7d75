/*
 * Lets a screen block the banner, hide it on scene loads, or make room for it. The blocking
 * component works through AdsUIController, setting its flag and then having it decide again, while
 * the scene-load one talks to the plugin directly. The resizing one listens for both a new strip
 * size and a toggled ad, and recomputes its margin each time.
 */
#include "economy/ads/stage/BannerHelpers.h"

#include "app/NotificationCenter.h"
#include "app/scenes/SceneDictator.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/scene/World.h"

DESCRIBE(AdsUIController_HideBannerComponent, Component) {}
DESCRIBE(AdsUIController_HideBanner, Component) {}
DESCRIBE(ResizeForBannerAds, Component) {
  REQUIRED(contentRT);
  FUNCTIONS(OnCanvasResized);
}

void AdsUIController_HideBannerComponent::OnEnabled() {
  // Remembered so that OnDisabled releases the controller that was blocked here, and does nothing
  // if there was none.
  blocked_ = AdsUIController::Instance();
  if (!blocked_) return;
  blocked_->SetBannerAdsUnblocked(false);
  blocked_->ShowOrHideBanner();
}

void AdsUIController_HideBannerComponent::OnDisabled() {
  AdsUIController* const controller = std::exchange(blocked_, nullptr);
  // While the application quits, the banner is not brought back.
  if (!controller || World::quitting()) return;
  controller->SetBannerAdsUnblocked(true);
  controller->ShowOrHideBanner();
}

void AdsUIController_HideBanner::OnCreated() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [](SceneType) {
    auto* const plugin = ApplovinMaxPlugin::Instance();
    if (!plugin) return;
    plugin->HideBanner();
    plugin->ApplyBannerToNewScene();
  });
}

void ResizeForBannerAds::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, AdsUIController::Event_OnCanvasResized);
}

void ResizeForBannerAds::OnStart() {
  if (auto* const controller = AdsUIController::Instance())
    controller->onAdToggled.Add(this, &ResizeForBannerAds::OnCanvasResized);
  // Listeners hear only of later changes, so a strip that is already open has to be measured here.
  OnCanvasResized();
}

void ResizeForBannerAds::OnCanvasResized() {
  const auto* const controller = AdsUIController::Instance();
  if (!controller) return;
  const float canvas = controller->GetBannerAdCanvasHeight();
  // The banner's share of its canvas is carried over to the panel, whose units may differ: a
  // banner of 100 on a canvas of 1000 gives 0.1, so a panel 800 high keeps 80 free. A canvas of
  // zero height gives no margin instead of a division by zero.
  const float share = canvas > 0 ? controller->GetBannerAdHeight() / canvas : 0;
  contentRT->Stretch(0, share * object()->height(), 0, 0);
}
