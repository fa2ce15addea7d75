#include "events/waterfall/WGWaterfallSalePopup.h"

#include "app/App.h"
#include "app/Games.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/TimerText.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/graphics/Label.h"
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/windows/KVQWindow.h"

using This = WGWaterfallSalePopup;
static const auto described = Describe<This, Component>("WGWaterfallSalePopup")
                                  .Field("titleTxt", &This::titleTxt)
                                  .Required("buyBtnTxt", &This::buyBtnTxt)
                                  .Required("valueTxt", &This::valueTxt)
                                  .Required("descriptionTxt", &This::descriptionTxt)
                                  .Required("CloseBtn", &This::CloseBtn)
                                  .Required("BuyBtn", &This::BuyBtn)
                                  .Required("timer", &This::timer)
                                  .Required("coinsAnimControl", &This::coinsAnimControl);

void This::SetupPopup() {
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
  timer->SetTime(sale.GetSecondsRemainingForOffer());
  timer->onCountDownComplete = {this, &This::Close};
  timer->Run();
  CloseBtn->clicked.Add(this, &This::Close);
  BuyBtn->clicked.Add(this, &This::Buy);
  coinsAnimControl->OnCompleteCallback = {this, &This::Close};
}

// Each outcome ends this window, so the countdown need not go on.
void This::Buy() {
  timer->Stop();
  BuyBtn->WaitingStatus(true);
  WGWaterfallSaleManager::Instance()->BuyWaterfallSpecial();
}

void This::AnimateCoins(int coinsBought) {
  ShowThanks(BuyBtn->object());
  PlayStoreSound("Purchased");
  const Decimal balance = App::Player()->credits();
  coinsAnimControl->Play(balance - coinsBought, balance);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
