#include "games/trivia/events/betcha/YouBetchaPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/kit/EventWindow.h"
#include "games/trivia/events/CoinDeposit.h"
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"

using Info = QZRYouBetchaPopup;
using Bet = QZRYouBetchaBetPopup;
using Handler = QZRYouBetchaEventHandler;
using L = Localization;

static const auto describedInfo = Describe<Info, PrizePopup>("QZRYouBetchaPopup")
                                      .Required("okayButton", &Info::okayButton)
                                      .Required("topText", &Info::topText)
                                      .Required("descText", &Info::descText);
static const auto describedBet = Describe<Bet, PrizePopup>("QZRYouBetchaBetPopup")
                                     .Required("betButton", &Bet::betButton)
                                     .Required("noThanksButton", &Bet::noThanksButton)
                                     .Required("cAnim", &Bet::cAnim)
                                     .Required("gems", &Bet::gems)
                                     .Required("betCostText", &Bet::betCostText)
                                     .Required("bestDescText", &Bet::bestDescText)
                                     .Required("sparkles", &Bet::sparkles);

void Info::OnEnabled() {
  okayButton->clicked.Set(this, [this] { Close(); });
  if (!Handler::Instance) return;
  topText->SetText(L::Localize("you_betcha_event_popup_prompt", "Know it all?"));
  descText->SetText(
      Format(L::Localize("you_betcha_event_popup",
                         "Earn {0}x more coins\nby betting at the start\nof select levels!"),
             Handler::Instance->multiplierText()));
}

void Bet::OnEnabled() {
  betButton->clicked.Set(this, &Bet::OnBetPressed);
  noThanksButton->clicked.Set(this, &Bet::OnClose);
  if (!Handler::Instance) return;
  betCostText->SetText(ToText(Handler::Instance->betAmount));
  bestDescText->SetText(
      Format(L::Localize("you_betcha_bet_popup",
                         "Get {0}x your bet\nif you get the\nnext question right!"),
             Handler::Instance->multiplierText()));
}

// The counters' own way into the store would wait behind this window.
void Bet::OnStart() {
  for (const auto& [counter, open] : {std::pair(cAnim->Counter(), &Bet::OnClickCoinBalance),
                                      std::pair(gems->Counter(), &Bet::OnClickGemBalance)}) {
    if (!counter) continue;
    for (Button* const button : {counter->storeButton.get(), counter->touchArea.get()}) {
      if (!button) continue;
      button->clicked.Clear();
      button->clicked.Add(this, open);
    }
  }
}

void Bet::OnBetPressed() {
  if (!Handler::Instance) return Close();
  if (!Handler::Instance->TryPlaceBet()) return OpenStore({.outOfCoins = true});
  window().Hold(true);
  for (Button* const button : {betButton.get(), noThanksButton.get(), window().closeButton.get()})
    button->SetInteractable(false);
  sparkles->object()->SetActive(false);
  StartRoutine(CoinDeposit(cAnim, Handler::Instance->betAmount, betCostText->object(),
                           {this, &Bet::OnClose}));
}

void Bet::OnClickCoinBalance() {
  OpenStore({});
}

void Bet::OnClickGemBalance() {
  OpenStore({.focus = GameStoreUI::GemsTitle()});
}

void Bet::OpenStore(const StoreVisit& visit) {
  PurchasePoint::current = TrackerPurchasePoints::qzr_you_betcha_bet_popup;
  GameStoreManager::StoreCategoryFocus = visit.focus;
  if (auto* const store = MetaGame().ShowPanelryFlyOut<WGStoreProxy>())
    store->Init(visit.outOfCoins, {});
}
