#pragma once
// The strip that a scene keeps free for the banner: it comes when a banner is about to show, and
// goes when none could be loaded, or when the player has got rid of ads. A banner that is only
// hidden leaves it, so that nothing moves in the middle of a level. Usually the template
// "economy/ads/BannerStrip" in a StagePlace.

#include "engine/scene/Component.h"

class AdsUIController_BannerAds : public Component {
 public:
  Ref<SceneObject> adsRegion;        // fills its parent, which takes the banner's height
  Ref<SceneObject> adsRegionCanvas;  // none: the root above it
  bool dontResizeAgainOnceShown = false;

  void Init();
  void ShowOrHideBanner();
  void GiveUpStrip() { BannerAdStateChange(false); }
  float GetBannerHeight() const { return adsRegion->active() ? adsRegion->height() : 0; }
  float GetBannerCanvasHeight() const;

  void OnCreated() override;
  void OnStart() override { Init(); }

 private:
  void OnBannerStateChanged(bool isShowing);
  void AdjustSize(float height);
  void BannerAdStateChange(bool state);

  bool hasInit = false;
};
