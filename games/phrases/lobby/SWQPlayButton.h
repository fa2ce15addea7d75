#pragma once
// The play button of the phrase lobby. It shows the entry fee and takes it, or goes on with a saved
// level for nothing.

#include "ui/stage/ButtonPlayGame.h"

class CoinCurrencyCollectAnimationInstantiator;

class SWQPlayButton : public ButtonPlayGame {
 public:
  Ref<Label> playText, levelText, entryCostText;
  Ref<Label> giftText;  // how far the next one is
  Ref<CoinCurrencyCollectAnimationInstantiator> coinAnim;
  Ref<SceneObject> coinFlyTo;  // the price; hidden while there is none
  bool showInterstitialAd = false;

  void ShowOffer();

  void OnStart() override;
  void OnButtonClick() override;

 private:
  Routine WaitForCoinAnimation();
};
