#pragma once
// Small components by which a screen gets along with the banner.

#include "engine/scene/Component.h"

class AdsUIController;

// No banner while its object is active.
class AdsUIController_HideBannerComponent : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<AdsUIController> blocked_;
};

// Nothing uses this yet. Hides the banner whenever a scene is loaded, for scenes that have no
// controller.
class AdsUIController_HideBanner : public Component {
 public:
  void OnCreated() override;
};

// Nothing uses this yet. Keeps the content of a panel above the banner.
class ResizeForBannerAds : public Component {
 public:
  Ref<SceneObject> contentRT;  // fills the panel

  void OnCanvasResized();
  void OnCreated() override;
  void OnStart() override;
};
