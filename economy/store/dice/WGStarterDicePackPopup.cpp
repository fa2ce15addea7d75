/*
 * Shows the starter offer, counts down its time and sells it. The pack is copied at the start, so
 * the purchase and the display after it don't depend on the event still running. A success plays
 * the dice gain, then the coin gain, then closes the window, each step being the callback of the
 * one before. From the tap on, a flag keeps the countdown from closing the window; only a failure
 * clears it.
 */
#include "economy/store/dice/WGStarterDicePackPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/timing/FrameSkipper.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/StoreMessages.h"
#include "economy/store/dice/DiceHooks.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"

DESCRIBE(WGStarterDicePackPopup, Popup) {
  REQUIRED(purchaseButton, closeButton, timeRemaining, text_coins_amount, text_dice_amount,
           text_purchase_price, coinAnim, diceAnim);
}

void WGStarterDicePackPopup::OnStart() {
  const StarterDiceOffer* const offer = DiceHooks::Get().starterOffer();
  // Leaves before any button is wired, as there is no pack to sell.
  if (!offer) return Close();
  starterPack = offer->GetStarterDicePack();
  text_coins_amount->SetText(ToText(starterPack.Credits()));
  text_dice_amount->SetText(ToText(starterPack.DiceRolls()));
  text_purchase_price->SetText(starterPack.LocalPrice());
  diceAnim->Counter()->autoUpdate = false;
  purchaseButton->clicked.Add(this, &WGStarterDicePackPopup::OnPurchaseClicked);
  closeButton->clicked.Add(this, &WGStarterDicePackPopup::Close);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &WGStarterDicePackPopup::UpdateTimeLeft};
  // Fills in the time at once instead of waiting for the skipper, and closes the window if the
  // offer has already run out.
  UpdateTimeLeft();
}

void WGStarterDicePackPopup::UpdateTimeLeft() {
  const StarterDiceOffer* const offer = DiceHooks::Get().starterOffer();
  // An event that has stopped counts as no time left, which closes the window below unless a
  // purchase is under way.
  const TimeSpan left = offer ? offer->GetStarterPackTimeLeft() : TimeSpan();
  timeRemaining->SetText(
      Concat(Localization::WithColon(Localization::Localize("limited_time_upper", "LIMITED TIME")),
             " ", GenericStringExtentions::ToString(left)));
  if (left <= TimeSpan() && !buying_) Close();
}

void WGStarterDicePackPopup::OnPurchaseClicked() {
  if (!MetaGame().supportsDiceRolls()) return Close();
  // Set before Buy, so that an answer that came at once could still clear it.
  buying_ = true;
  Checkout::Buy(
      this, starterPack, [this](const PurchaseResult& result) { OnPurchaseComplete(result); },
      Checkout::kSilent);
}

void WGStarterDicePackPopup::OnPurchaseComplete(const PurchaseResult& result) {
  if (result.bought()) return OnPurchaseSuccess();
  // Lets the countdown close the window again. Without a message to show, the window stays and the
  // player can retry while time is left.
  buying_ = false;
  if (!result.needsMessage()) return;
  Checkout::GiveWay(this, result);
  Close();
}

void WGStarterDicePackPopup::OnPurchaseSuccess() {
  // Asked anew, because the event may have ended during the purchase; the gains are played either
  // way.
  if (StarterDiceOffer* const offer = DiceHooks::Get().starterOffer())
    offer->MarkStarterPackPurchased();
  ShowThanks(purchaseButton->object());
  PlaySound("Purchased");
  diceAnim->PlayGain(starterPack.DiceRolls().Truncate(),
                     {this, &WGStarterDicePackPopup::CollectCoins}, text_dice_amount->object());
}

void WGStarterDicePackPopup::CollectCoins() {
  coinAnim->PlayGain(starterPack.Credits(), {this, &WGStarterDicePackPopup::Close});
}
