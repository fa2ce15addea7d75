#pragma once
// The window of the waterfall sale: the coins, their price beside the usual one, and a countdown.
// WGWaterfallSaleManager opens it and tells it how a purchase ended.

#include "ui/windows/Popup.h"

class TimerText;

class WGWaterfallSalePopup : public Popup {
 public:
  Ref<Label> titleTxt, buyBtnTxt, valueTxt, descriptionTxt;
  Ref<Button> CloseBtn;
  Ref<PanelryNetworkedButton> BuyBtn;
  Ref<TimerText> timer;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;

  void SetupPopup();
  void CountDown();                    // anew, also for who has changed his mind
  void AnimateCoins(int coinsBought);  // and closes

  void OnStart() override { SetupPopup(); }

 private:
  void Buy();
};
