/*
 * Offers two credit packs, each with the same bonus, beside two of the pets rescued in this level.
 * A purchase plays the coin animation and then shows the level-clear window, while closing without
 * one ends the level through the game mode. The animation is for show only: the bonus itself is
 * given by the purchase claim, which works without this window.
 */
#include "games/rescue/shelter/PWQShelterFullPopup.h"

#include "app/Rewards.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/store/WGStoreController.h"
#include "engine/data/Random.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/endings/PWQLevelClear.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/Doors.h"

#include <algorithm>

namespace Pawlexa {

DESCRIBE(PWQShelterFullPopup, Component) {
  REQUIRED(petTransformLeft, petTransformRight, lowPackageButton, highPackageButton, coinAmount1,
           packagePrice1, coinAmount2, packagePrice2, freeCoinAmount, coinAnimation);
  FUNCTIONS(OnCloseButtonClicked);
}

// The bonus travels in the purchase, so it comes with the pack whenever that arrives.
static constexpr std::string_view kBonus = "shelter_bonus";

// Packs that carry no bonus pass through here without effect, since the claim is made for credit
// purchases in general and not just for those begun in this window.
static void GiveBonus(const PurchaseModel& purchase) {
  if (const Decimal bonus = purchase.Reward(kBonus); bonus > 0)
    Rewards::Give("credits", bonus, {""}, Rewards::kFlies);
}

static const PurchaseClaim claim(kPawlexa, "id_credits", {.deliver = GiveBonus});

void PWQShelterFullPopup::OnStart() {
  lowPackageButton->clicked.Add(this, &PWQShelterFullPopup::OnBuyLowPackage);
  highPackageButton->clicked.Add(this, &PWQShelterFullPopup::OnBuyHighPackage);
  SetPets();
  SetPackagePrices();
}

void PWQShelterFullPopup::SetPets() {
  // A copy, so that shuffling leaves the game's own list in order.
  auto rescued = PawlexaController::Instance()->currentGame()->petsCapturedList;
  Random().Shuffle(rescued);
  SceneObject* const places[] = {petTransformLeft, petTransformRight};
  // Only the left pet is flipped. With a single rescued pet the right place stays as it is.
  for (size_t i = 0; i < rescued.size() && i < 2; ++i)
    PWQShelterController::Instance()->GetPet(rescued[i])->CopyInto(places[i])->Flip(i == 0);
}

void PWQShelterFullPopup::SetPackagePrices() {
  auto packs = WGStoreController::RetrievePurchasePacks();
  std::erase_if(packs, [](const auto& pack) { return !pack.id.starts_with("id_credits"); });
  // The offers below go by position, so the packs must be sorted by price first.
  std::ranges::sort(packs, {}, &PurchaseModel::sale_price);
  const auto offer = [&](size_t index, PurchaseModel& pack, Button* button, Label* coins,
                         Label* price) {
    // A button without a pack is hidden, and its pack member and labels are left untouched.
    button->object()->SetActive(index < packs.size());
    if (index >= packs.size()) return;
    pack = packs[index];
    coins->SetText(AmountText(pack.Credits()));
    price->SetText(pack.LocalPrice());
  };
  // Positions count from 0, so these are the second and the fourth cheapest packs. With three
  // packs in the store, only the low offer shows.
  offer(1, purchasePackLow, lowPackageButton, coinAmount1, packagePrice1);
  offer(3, purchasePackHigh, highPackageButton, coinAmount2, packagePrice2);
  freeCoinAmount->SetText(Concat("+", PWQGameEcon::Instance()->shelterFullPurchaseBonus));
}

// Taken by value: the bonus is added to this copy, so a second try after a failed purchase does
// not add it twice to the stored pack.
void PWQShelterFullPopup::BuyPackage(PurchaseModel package) {
  if (NetworkConnectivityPinger::Connected()) {
    package.AddReward(kBonus, PWQGameEcon::Instance()->shelterFullPurchaseBonus);
    Checkout::Buy(this, package, [this](const PurchaseResult& result) {
      if (result.bought()) OnPurchaseCompleted(result.purchase);
    });
  } else {
    // The message gets a way back to this window, which then closes.
    WGMessagePopup::TellOfflineNext(WayBack(this));
    CloseOnce(this);
  }
}

void PWQShelterFullPopup::OnPurchaseCompleted(const PurchaseModel& purchasedPackage) {
  // Set before the animation starts, so that closing the window while the coins fly still leads to
  // the level-clear window.
  bought_ = true;
  lowPackageButton->SetInteractable(false);
  highPackageButton->SetInteractable(false);
  coinAnimation->PlayGain(purchasedPackage.Credits() + purchasedPackage.Reward(kBonus),
                          {this, &PWQShelterFullPopup::OnCoinAnimationCompleted});
}

void PWQShelterFullPopup::OnCoinAnimationCompleted() {
  // Reached from the end of the animation or from the close button; whichever comes first closes
  // the window, and the other finds CloseOnce false and shows nothing more.
  if (CloseOnce(this)) MetaGame().ShowPanelryMonolith<PWQLevelClear>();
}

void PWQShelterFullPopup::OnCloseButtonClicked() {
  if (bought_) return OnCoinAnimationCompleted();
  if (CloseOnce(this)) PawlexaController::Instance()->currentGame()->EndLevel();
}

}  // namespace Pawlexa
