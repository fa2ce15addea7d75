/*
 * Shows the package of the player's tier and takes the purchase through to its end. OnStart closes
 * the window if the sale is gone or hidden; past that check there is a package, on which SetupUI
 * relies. A click holds the window and disables the button until the result arrives. Then a
 * cancelled purchase gives both back, a successful one plays the gains and closes, and anything
 * else hands over to the checkout's own message.
 */
#include "games/trivia/events/sale/QZRProgressiveIAPPopup.h"

#include "app/scenes/SceneDictator.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/events/sale/QZRProgressiveIAPHandler.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"

#include <cmath>

DESCRIBE(QZRProgressiveIAPPopup, PrizePopup) {
  REQUIRED(coinText, gemText, priceText, freeText, valueText, timeRemainingText, nextTierText,
           coinImage, gemImage, coinLowSprite, coinMedSprite, coinMaxSprite, gemLowSprite,
           gemMedSprite, gemMaxSprite, purchaseButton, coinAnimation, gemAnimation);
}

void QZRProgressiveIAPPopup::OnStart() {
  if (!QZRProgressiveIAPHandler::Instance || QZRProgressiveIAPHandler::Instance->IsEventHidden())
    return Close();
  SetupUI();
  UpdateTime();
  window().refreshed.Add(this, &QZRProgressiveIAPPopup::UpdateTime);
  purchaseButton->clicked.Add(this, &QZRProgressiveIAPPopup::OnClickPurchase);
}

static std::string NextTierText(const QZRProgressiveIAPHandler& sale, int tier) {
  // The text is about the top tier, not the next one. With tiers of 3, 5 and 7 quizzes and 4 won,
  // 11 are left, and the percentage is that of the top tier's package. The number left also picks
  // the singular or plural form.
  if (tier >= QZRProgressiveIAPHandler::kTopTier || sale.getPlayerProgress() >= sale.allLevels())
    return Localization::Localize("get_more_popup_body_max", "Maximum value reached!");
  const int left = sale.allLevels() - sale.getPlayerProgress();
  return Format(
      Localization::Localize("get_more_popup_body", "Get up to {0}% by finishing {1} levels!",
                             "Get up to {0}% by finishing {1} level!", left),
      sale.PercentFree(QZRProgressiveIAPHandler::kTopTier), left);
}

void QZRProgressiveIAPPopup::SetupUI() {
  const QZRProgressiveIAPHandler& sale = *QZRProgressiveIAPHandler::Instance;
  const int tier = sale.GetCurrentTier(sale.getPlayerProgress());
  if (tier <= QZRProgressiveIAPHandler::kTopTier) {
    // The pictures start at tier 1, hence the minus one. Tier 0 can't get here, as it has no
    // package and OnStart has closed the window.
    coinImage->SetSprite(std::array{coinLowSprite, coinMedSprite, coinMaxSprite}[tier - 1]);
    gemImage->SetSprite(std::array{gemLowSprite, gemMedSprite, gemMaxSprite}[tier - 1]);
  } else {
    // More tiers in the data than there are pictures: the images stay as they were and the rest is
    // still filled in.
    Log::Error("no tier pictures available?");
  }
  const PurchaseModel currentModel = *sale.GetCurrentPurchaseModel();
  // What the package would cost without the free share. At a price of 9.99 with 50% free it is
  // 14.985, which rounds up to 15 and, less one, is shown as $14.99. An exact 15 gives the same
  // text.
  const double worth = (1 + sale.PercentFree() / 100.) * currentModel.sale_price;
  coinText->SetText(Concat("x", AmountText(currentModel.Credits(), "#,##0")));
  gemText->SetText(Concat("x", AmountText(currentModel.Gems(), "#,##0")));
  priceText->SetText(currentModel.LocalPrice());
  valueText->SetText(Format("${0}.99", static_cast<int>(std::ceil(worth)) - 1));
  freeText->SetText(Format("{0}%", sale.PercentFree()));
  nextTierText->SetText(NextTierText(sale, tier));
}

void QZRProgressiveIAPPopup::UpdateTime() {
  timeRemainingText->SetText(Concat(Localization::Localize("deal_ends_in", "Deal ends in"), " ",
                                    TimeLeft::ToMinutes(window().handler()->GetTimeLeft())));
}

// ---- buying ----

static TrackerPurchasePoints WhereItIsBought() {
  using enum TrackerPurchasePoints;
  // The lobby is asked first, then the end screen of a quiz; what remains is the event button in
  // the game.
  if (SceneDictator::GetActiveSceneType() == SceneType::Lobby) return Progressive_IAP_Sale_Lobby;
  const auto* const windows = WGWindowManager::Instance();
  return windows && windows->ShowingWindow<QZRLevelComplete>()
             ? Progressive_IAP_Sale_LevelComplete
             : Progressive_IAP_Sale_GameScene_Event_Button;
}

void QZRProgressiveIAPPopup::OnClickPurchase() {
  // While the window is held for a purchase, a further click must not start a second one.
  if (!QZRProgressiveIAPHandler::Instance || window().busy()) return;
  window().Hold(true);
  purchaseButton->SetInteractable(false);
  QZRProgressiveIAPHandler::Instance->TryPurchase(
      WhereItIsBought(), this, [this](const PurchaseResult& result) { OnPurchaseResult(result); });
}

void QZRProgressiveIAPPopup::OnPurchaseResult(const PurchaseResult& result) {
  constexpr float kTimeToAdmire = 1.5f;
  if (result.outcome == PurchaseResult::kCancelled) {
    // Undoes what the click did, so that the player can try again.
    window().Hold(false);
    return purchaseButton->SetInteractable(true);
  }
  if (!result.bought()) return GiveWayTo(result);
  PlaySound("OfferOpen");
  // Both counters get the same delay, but the coins alone close the window when they are done. It
  // has to stay open until then, since the animations start from its pictures.
  coinAnimation->delayBeforeAnimationConclusion = kTimeToAdmire;
  gemAnimation->delayBeforeAnimationConclusion = kTimeToAdmire;
  gemAnimation->PlayGain(result.purchase.Gems(), {}, gemImage->object());
  coinAnimation->PlayGain(result.purchase.Credits(), {this, [this] { Close(); }},
                          coinImage->object());
}

// It comes back as what it was: a flyout over the end of a quiz, or a window among the others.
void QZRProgressiveIAPPopup::GiveWayTo(const PurchaseResult& result) {
  const bool pending = result.outcome == PurchaseResult::kPending;
  // The condition for coming back is checked when the other window is done: the sale must still be
  // there, and a pending purchase doesn't bring the offer back.
  Checkout::GiveWay(this, result,
                    [pending] { return !pending && QZRProgressiveIAPHandler::Instance; });
  // A pending purchase ends this window for good, while a failed one just steps aside for the
  // message.
  pending ? Close() : window().StepAside();
}
