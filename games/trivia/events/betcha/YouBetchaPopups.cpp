/*
 * Fills and wires the window that states the rule and the one that offers the bet, both with
 * values from the event handler's Instance. The close buttons are wired first, so that either
 * window can be left when the event is gone. A press on the bet checks the coins, places the bet,
 * locks the window and hands OnClose to the coin animation as its last step. Without enough coins
 * the offer stays open.
 */
#include "games/trivia/events/betcha/YouBetchaPopups.h"

#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/kit/EventWindow.h"
#include "games/trivia/events/CoinDeposit.h"
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"

DESCRIBE(QZRYouBetchaPopup, PrizePopup) {
  REQUIRED(okayButton, topText, descText);
}
DESCRIBE(QZRYouBetchaBetPopup, PrizePopup) {
  REQUIRED(betButton, noThanksButton, cAnim, gems, betCostText, bestDescText, sparkles);
}

void QZRYouBetchaPopup::OnEnabled() {
  okayButton->clicked.Set(this, [this] { Close(); });
  if (!QZRYouBetchaEventHandler::Instance) return;
  topText->SetText(Localization::Localize("you_betcha_event_popup_prompt", "Know it all?"));
  descText->SetText(Format(
      Localization::Localize("you_betcha_event_popup",
                             "Earn {0}x more coins\nby betting at the start\nof select levels!"),
      QZRYouBetchaEventHandler::Instance->multiplierText()));
}

void QZRYouBetchaBetPopup::OnEnabled() {
  betButton->clicked.Set(this, &QZRYouBetchaBetPopup::OnBetPressed);
  noThanksButton->clicked.Set(this, &QZRYouBetchaBetPopup::OnClose);
  if (!QZRYouBetchaEventHandler::Instance) return;
  betCostText->SetText(ToText(QZRYouBetchaEventHandler::Instance->betAmount));
  bestDescText->SetText(
      Format(Localization::Localize("you_betcha_bet_popup",
                                    "Get {0}x your bet\nif you get the\nnext question right!"),
             QZRYouBetchaEventHandler::Instance->multiplierText()));
}

// The counters' own way into the store would wait behind this window.
void QZRYouBetchaBetPopup::OnStart() {
  for (const auto& [counter, open] :
       {std::pair(cAnim->Counter(), &QZRYouBetchaBetPopup::OnClickCoinBalance),
        std::pair(gems->Counter(), &QZRYouBetchaBetPopup::OnClickGemBalance)}) {
    if (!counter) continue;
    for (Button* const button : {counter->storeButton.get(), counter->touchArea.get()}) {
      if (!button) continue;
      // Adding alone would keep the counter's own handler, and one press would then take both
      // ways.
      button->clicked.Clear();
      button->clicked.Add(this, open);
    }
  }
}

void QZRYouBetchaBetPopup::OnBetPressed() {
  QZRYouBetchaEventHandler* const event = QZRYouBetchaEventHandler::Instance;
  if (!event) return Close();
  // Asked before anything is locked, so that after a visit to the store the player can still bet
  // or decline.
  if (!WGStoreProxy::Affords({event->betAmount}, TrackerPurchasePoints::qzr_you_betcha_bet_popup,
                             {.asFlyout = true}))
    return;
  event->TryPlaceBet();
  // The bet already stands when the animation starts. Until OnClose runs, no button may act, or
  // the window could close under the flying coins.
  window().Hold(true);
  for (Button* const button : {betButton.get(), noThanksButton.get(), window().closeButton.get()})
    button->SetInteractable(false);
  sparkles->object()->SetActive(false);
  StartRoutine(CoinDeposit(cAnim, event->betAmount, betCostText->object(),
                           {this, &QZRYouBetchaBetPopup::OnClose}));
}

void QZRYouBetchaBetPopup::OnClickCoinBalance() {
  OpenStore({});
}

void QZRYouBetchaBetPopup::OnClickGemBalance() {
  OpenStore({.focus = GameStoreUI::GemsTitle()});
}

void QZRYouBetchaBetPopup::OpenStore(StoreVisit visit) {
  // Set here for both counters, whatever the caller passes, because a store opened as an ordinary
  // window would have to wait for this one to close.
  visit.asFlyout = true;
  WGStoreProxy::Open(TrackerPurchasePoints::qzr_you_betcha_bet_popup, visit);
}
