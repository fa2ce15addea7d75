#pragma once
// What the windows of both piggy banks share: the pig, one view at a time below it, and the moment
// in which golden currency falls in. The handler chooses the view right after opening the window.

#include "events/frame/offer/OfferPopup.h"

class PiggyHandlerBase;

class PiggyPopupBase : public OfferPopup {
 public:
  Ref<SceneObject> previewWindow, interstitialWindow;
  Ref<ClipPlayer> previewDirector, interstitialToReadyDirector;
  Ref<SceneObject> piggyBankGraphic, piggyBankOverlay;
  Ref<CurrencyCollectAnimationInstantiator> interstitialGoldAnimation;
  Ref<Label> gainText;
  bool playPreviewOnAwake = false, playInterstitialOnAwake = false;

  virtual void SetupPreview() = 0;
  void SetupInterstitial();
  virtual void SetupNotReady() { SetupSale(); }  // the piggy has room left
  using OfferPopup::SetupSale;

  void OnStart() override;

 protected:
  void ShowView(SceneObject* view);
  void PlayPreview();
  // `show` gets each number on the way.
  void CountUp(int from, int to, Callback<void(int)> show);
  void DoOnPurchaseAnimation() override;

  virtual void PlayInterstitialAnimation() = 0;
  virtual void AnimateParticleAttraction() {}

 private:
  void PopPiggy();
  void OnInterstitialComplete();

  Ref<SceneObject> view_;
};
