#include "economy/store/dice/WGStarterDicePackPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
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
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = WGStarterDicePackPopup;
static const auto described = Describe<This, Component>("WGStarterDicePackPopup")
                                  .Required("purchaseButton", &This::purchaseButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("timeRemaining", &This::timeRemaining)
                                  .Required("text_coins_amount", &This::text_coins_amount)
                                  .Required("text_dice_amount", &This::text_dice_amount)
                                  .Required("text_purchase_price", &This::text_purchase_price)
                                  .Required("coinAnim", &This::coinAnim)
                                  .Required("diceAnim", &This::diceAnim);

void This::OnStart() {
  const StarterDiceOffer* const offer = DiceHooks::Get().starterOffer();
  if (!offer) return Close();
  starterPack = offer->GetStarterDicePack();
  text_coins_amount->SetText(ToText(starterPack.Credits()));
  text_dice_amount->SetText(ToText(starterPack.DiceRolls()));
  text_purchase_price->SetText(starterPack.LocalPrice());
  diceAnim->Counter()->autoUpdate = false;
  purchaseButton->clicked.Add(this, &This::OnPurchaseClicked);
  closeButton->clicked.Add(this, &This::Close);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTimeLeft};
  UpdateTimeLeft();
}

void This::UpdateTimeLeft() {
  const StarterDiceOffer* const offer = DiceHooks::Get().starterOffer();
  const TimeSpan left = offer ? offer->GetStarterPackTimeLeft() : TimeSpan();
  timeRemaining->SetText(Format("{0}: {1}",
                                Localization::Localize("limited_time_upper", "LIMITED TIME"),
                                GenericStringExtentions::ToString(left)));
  if (left <= TimeSpan() && !buying_) Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

void This::OnPurchaseClicked() {
  if (!MetaGame().supportsDiceRolls()) return Close();
  buying_ = true;
  purchaseButton->WaitingStatus(true);
  Checkout::Buy(
      this, starterPack, [this](const PurchaseResult& result) { OnPurchaseComplete(result); },
      Checkout::kSilent);
}

// The window gives way to the message and comes back after it.
void This::Tell(const PurchaseResult& result) {
  SetupStoreMessage(MetaGame().ShowPanelryMonolith<WGMessagePopup>(true), result.title(),
                    result.message(), WayBack(this));
  Close();
}

void This::OnPurchaseComplete(const PurchaseResult& result) {
  if (result.bought()) return OnPurchaseSuccess();
  buying_ = false;
  purchaseButton->WaitingStatus(false);
  if (result.outcome == PurchaseResult::kOffline || result.outcome == PurchaseResult::kPending)
    Tell(result);
}

void This::OnPurchaseSuccess() {
  if (StarterDiceOffer* const offer = DiceHooks::Get().starterOffer())
    offer->MarkStarterPackPurchased();
  ShowThanks(purchaseButton->object());
  PlayStoreSound("Purchased");
  diceAnim->PlayGain(starterPack.DiceRolls().Truncate(), {this, &This::CollectCoins},
                     text_dice_amount->object());
}

void This::CollectCoins() {
  const Decimal balance = App::Player()->credits();
  coinAnim->OnCompleteCallback = {this, &This::Close};
  coinAnim->Play(balance - starterPack.Credits(), balance);
}
