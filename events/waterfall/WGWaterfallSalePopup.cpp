/*
 * Fills the sale window with coins and prices asked from WGWaterfallSaleManager and runs its
 * countdown. The end of the count, the close button and the end of the coin animation share one
 * way out, Close. A press on the buy button stops the clock and hands the purchase over to the
 * manager.
 */
#include "events/waterfall/WGWaterfallSalePopup.h"

#include "app/Games.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/TimerText.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/graphics/Label.h"
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"

DESCRIBE(WGWaterfallSalePopup, Popup) {
  REQUIRED(buyBtnTxt, valueTxt, descriptionTxt, CloseBtn, BuyBtn, timer, coinsAnimControl);
  FIELDS(titleTxt);
}

void WGWaterfallSalePopup::SetupPopup() {
  const WGWaterfallSaleManager& sale = *WGWaterfallSaleManager::Instance();
  if (Games{GameId::Lexomire, GameId::Pocketril, GameId::Groveline}.HasRunning()) {
    descriptionTxt->SetText(sale.GetCoins());
    buyBtnTxt->SetText(sale.GetPrice());
  } else {
    descriptionTxt->SetText(
        Format(Localization::Localize("#_coins_for_n_only_#", "{0} Coins for\nOnly {1}"),
               sale.GetCoins(), sale.GetPrice()));
    buyBtnTxt->SetText(Localization::Localize("waterfall_buy_upper", "BUY NOW"));
  }
  valueTxt->SetText(sale.GetValue());

  timer->countUp = false;
  timer->onCountDownComplete = {this, &WGWaterfallSalePopup::Close};
  CountDown();
  CloseBtn->clicked.Add(this, &WGWaterfallSalePopup::Close);
  BuyBtn->clicked.Add(this, &WGWaterfallSalePopup::Buy);
}

void WGWaterfallSalePopup::CountDown() {
  // Starts from the full time again, MinutesToDisplay times 60: with 10 minutes that is 600
  // seconds, whatever was left before.
  timer->SetTime(WGWaterfallSaleManager::Instance()->GetSecondsRemainingForOffer());
  timer->Run();
}

void WGWaterfallSalePopup::Buy() {
  // With the clock still running, the count could end and close the window in the middle of the
  // purchase.
  timer->Stop();
  WGWaterfallSaleManager::Instance()->BuyWaterfallSpecial();
}

void WGWaterfallSalePopup::AnimateCoins(int coinsBought) {
  ShowThanks(BuyBtn->object());
  PlaySound("Purchased");
  coinsAnimControl->PlayGain(coinsBought, {this, &WGWaterfallSalePopup::Close});
}
