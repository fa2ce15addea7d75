#pragma once
// The window of the piggy bank, with four views: what it is about, how full it is, the filling, and
// the full piggy for sale.

#include "events/piggy/PiggyPopupBase.h"

class ExtraProgress;

class PiggyBankPopup : public PiggyPopupBase {
 public:
  Ref<SceneObject> notReadyWindow, readyWindow;
  Ref<Label> previewText, priceText, progressBarText, interstitialProgressBarText;
  Ref<ExtraProgress> progressBar, interstitialProgressBar;

  void SetupPreview() override;
  void SetupNotReady() override;
  void SetupReady();

  void OnStart() override;

 protected:
  void AnimateParticleAttraction() override;
  bool usesGems() const override;

 private:
  void SetupSale() override { SetupReady(); }
  void PlayInterstitialAnimation() override;
};
