/*
 * Fills the card of one pack and passes a tap on to the screen that holds it. Each UpdateUI begins
 * with Take, because the later steps read the stored pack without checking that it is there. The
 * order after that matters too: ShowNoAds comes behind the bonus and the loyalty points, whose
 * parts it overwrites, and may switch off the whole card. A tap goes from the networked button
 * through HandleConnectionClick to the IStoreUI.
 */
#include "economy/store/WGStoreItem.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/store/IStoreUI.h"
#include "economy/store/StoreHooks.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>

DESCRIBE(WGStoreItem, MyButton) {
  FIELDS(coinsAmount, bonusAmount, price, bonusGroup, mostPopular, bestValue, noAdsIcon, coinsImg,
         setCoinNativeSize, coinLevelSprites, noAdsForeverSprite, networkedButton,
         altBuyButtonSprite, buyButtonBaseImage, buyButtonBaseImageOverlay, bonusRewardGroup,
         bonusRewardText);
}
DESCRIBE(WGStoreItem_gems, WGStoreItem) {}
DESCRIBE(WGStoreItem_pet, WGStoreItem) {}
DESCRIBE(WGStoreItem_spins, WGStoreItem) {}

static void Write(Label* label, const Decimal& amount) {
  if (label) label->SetText(AmountText(amount));
}

// ---- buying ----

void WGStoreItem::OnCreated() {
  if (!networkedButton) networkedButton = Get<PanelryNetworkedButton>();
  if (networkedButton)
    networkedButton->OnConnectionClick.Add(this, &WGStoreItem::HandleConnectionClick);
  // A card that was filled before this runs keeps the icon state that ShowNoAds gave it.
  if (!purchasePack) SetShown(noAdsIcon, false);
}

void WGStoreItem::HandleConnectionClick(bool connected) {
  // A card that hasn't been filled has no screen, and its tap does nothing. Take stores the pack
  // together with the screen, so past this check the pack can be read.
  if (!storeUIView) return;
  if (!connected) return storeUIView->ShowConnectionRequired();
  storeUIView->PurchaseItemModel(*purchasePack);
}

// ---- the parts of a card ----

bool WGStoreItem::RemovesAds(const PurchaseModel& pack) {
  // Goes by the id alone, not by what the pack holds.
  return Contains(pack.id, "removeAds");
}

void WGStoreItem::Take(const PurchaseModel& pack, IStoreUI* storeUI) {
  purchasePack = pack;
  storeUIView = storeUI;
  if (price) price->SetText(pack.LocalPrice());
}

void WGStoreItem::ShowAmount(const Decimal& amount) {
  Write(coinsAmount, amount);
}

void WGStoreItem::ShowCoins(const Decimal& coins) {
  ShowAmount(coins);
  // The full number is already written; the hook's text replaces it only when there is one.
  if (const std::string text = StoreHooks::Get().shortCoins(coins); coinsAmount && !text.empty())
    coinsAmount->SetText(text);
}

void WGStoreItem::ShowBonus(const Decimal& fraction) {
  SetShown(bonusGroup, fraction > 0);
  if (!bonusAmount) return;
  SetShown(bonusAmount->object(), fraction > 0);
  bonusAmount->SetText(Gameplay().StoreBonusAmountText(fraction));
}

int WGStoreItem::BonusPlaces() const {
  // The limit itself is not above it: a pack at 99.99 gets 1, one at 199.99 gets 2.
  return purchasePack->sale_price > 99.99f ? 2 : 1;
}

Decimal WGStoreItem::BonusOver(const Decimal& amount, const Decimal& usualAmount,
                               float usualPrice) const {
  // The yardstick is an amount per unit of money: 100 for 0.99 would give about 101.01. The price
  // goes through text so that the Decimal is made from its printed digits and not from the float,
  // which holds about 0.9900000095 for 0.99.
  return GameplayBehavior::BonusOver(amount, purchasePack->sale_price,
                                     usualAmount / Decimal(ToText(usualPrice)), BonusPlaces());
}

void WGStoreItem::ShowLoyaltyPoints() {
  const auto* const loyalty = WGBonusRewardsHandler::Running();
  SetShown(bonusRewardGroup, loyalty);
  if (loyalty) Write(bonusRewardText, loyalty->GetPointsForPurchase(*purchasePack));
}

// The last item gets the largest picture.
void WGStoreItem::ShowPicture(int packIndex, int totalPackItems) {
  if (!coinsImg) return;
  const int pictures = static_cast<int>(coinLevelSprites.size());
  // A no-ads pack has its own picture whatever its place, but falls back on the ordinary ones if
  // the template has none for it.
  if (noAdsForeverSprite && RemovesAds(*purchasePack)) {
    coinsImg->SetSprite(noAdsForeverSprite);
  } else if (pictures > 0) {
    // Aligns the ends of both lists. With 5 pictures and 3 packs, the packs get pictures 2, 3 and
    // 4. With 7 packs, the first comes to -2 and is clamped to 0, as is the second at -1, while
    // the last gets 4. Without a total, the index itself is used and clamped.
    const int wanted = totalPackItems < 1 ? packIndex : packIndex + pictures - totalPackItems;
    coinsImg->SetSprite(coinLevelSprites[static_cast<size_t>(std::clamp(wanted, 0, pictures - 1))]);
  }
  if (setCoinNativeSize) coinsImg->SetNativeSize();
}

void WGStoreItem::ShowMarks() {
  // The marks go by exact price, so packs of a kind that cost the same are marked alike.
  const float cost = purchasePack->sale_price;
  SetShown(mostPopular, cost == StoreConfig::Current().MostPopularPackPrice);
  if (bestValue) SetShown(bestValue, cost == PackagesManager::GetBestValuePackPrice());
}

void WGStoreItem::ShowNoAds() {
  SetShown(noAdsIcon, RemovesAds(*purchasePack));
  if (!RemovesAds(*purchasePack)) return;
  // Only the pack at the price set in the game's economy stays, and only while the player hasn't
  // removed ads. The card is switched off as a whole, so nothing more needs to be set.
  if (purchasePack->sale_price != App::getGameEcon()->NoAdsPackagePriceToUse ||
      App::Player()->RemovedAds())
    return object()->SetActive(false);
  // Borrows the bonus parts for its own words, so ShowBonus must not run after this.
  SetShown(bonusRewardGroup, false);
  SetShown(bonusGroup, true);
  if (!bonusAmount) return;
  SetShown(bonusAmount->object(), true);
  bonusAmount->SetText(Localization::Localize("no_ads_forever_upper", "NO ADS FOREVER!"));
}

// ---- the kinds ----

void WGStoreItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                           IStoreUI* storeUI) {
  Take(pack, storeUI);
  auto* const loyalty = WGBonusRewardsHandler::Running();
  // While loyalty runs, its extra coins are part of the number and the bonus is hidden: 1000 coins
  // with 200 extra show as 1200. Otherwise the pack's own coins are shown, with the bonus that
  // they make at this price.
  ShowCoins(pack.Credits() + (loyalty ? loyalty->GetBonusCoins(pack) : 0));
  ShowBonus(loyalty ? 0
                    : Gameplay().CalculateStoreBonusPercent(pack.Credits(), pack.sale_price,
                                                            BonusPlaces()));
  ShowLoyaltyPoints();
  ShowPicture(packIndex, totalPackItems);
  ShowMarks();
  // Has to follow ShowMarks, which may have marked this pack because of its price.
  if (RemovesAds(pack)) SetShown(mostPopular, false);
  ShowNoAds();
  ShowStandingOut();
}

void WGStoreItem::ShowStandingOut() {
  const bool standsOut = purchasePack->sale_price == 9.99f || purchasePack->sale_price == 49.99f;
  // Without the other sprite or the base image the button keeps its look; the overlay is optional.
  if (!standsOut || !altBuyButtonSprite || !buyButtonBaseImage) return;
  buyButtonBaseImage->SetSprite(altBuyButtonSprite);
  if (buyButtonBaseImageOverlay) buyButtonBaseImageOverlay->SetSprite(altBuyButtonSprite);
}

void WGStoreItem_gems::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                IStoreUI* storeUI) {
  Take(pack, storeUI);
  auto* const loyalty = WGBonusRewardsHandler::Running();
  ShowAmount(pack.Gems() + (loyalty ? loyalty->GetBonusGems(pack) : 0));
  const bool compares = MetaGame().subscriptionGrantsGems();  // there they come before coins
  // Compares the pack's own gems, without the loyalty extra, with the basic pack at 0.99. Unlike
  // the coin card, this one can show a bonus while loyalty runs.
  ShowBonus(compares ? BonusOver(pack.Gems(), App::getGameEcon()->base099GemPackSize(), 0.99f) : 0);
  ShowLoyaltyPoints();
  ShowPicture(packIndex, totalPackItems);
  ShowMarks();
  ShowNoAds();
}

void WGStoreItem_pet::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                               IStoreUI* storeUI) {
  Take(pack, storeUI);
  ShowAmount(pack.PetsFood());
  // Must precede ShowPicture, which reads it to decide whether to resize the picture.
  setCoinNativeSize = false;
  ShowPicture(packIndex, totalPackItems);
}

void WGStoreItem_spins::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                 IStoreUI* storeUI) {
  Take(pack, storeUI);
  ShowAmount(pack.Spins());
  // The yardstick for spins is the pack at 1.99, whose size depends on the player's level.
  ShowBonus(BonusOver(pack.Spins(), StoreHooks::Get().spinsOf199Pack(), 1.99f));
  ShowPicture(packIndex, totalPackItems);
  ShowMarks();
  ShowNoAds();
}
