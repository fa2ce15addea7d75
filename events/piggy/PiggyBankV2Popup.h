#pragma once
// The window of the tiered piggy bank. Its main view always sells what the piggy holds; after a
// level the amount counts up first. It closes when the cycle ends.

#include "events/piggy/PiggyPopupBase.h"

class PiggyBankV2Popup : public PiggyPopupBase {
 public:
  Ref<SceneObject> mainWindow, maxedOutImage;
  Ref<Label> bankAmountText, interstitialBankAmountText;
  Ref<Label> roomText;  // how many coins it can hold

  void SetupMain();
  void SetupPreview() override;

  void OnCreated() override;

 private:
  void SetupSale() override { SetupMain(); }
  std::string GetDateString() const override;
  void PlayInterstitialAnimation() override;
};
