/*
 * Chooses one coin pack from what the player has paid so far, adds bonus coins to it and keeps its
 * card at the head of the store's coins. The store's create and refresh events both run
 * DetermineFeaturedOfferPack afresh, so the card follows the player's latest purchases. The offer
 * carries an instruction by which OnPurchaseCompleted knows it again and starts the pause. The
 * reasoning behind each choice is written to debugLog.
 */
#include "economy/store/offers/FeaturedOfferManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/GameStoreCategory.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>
#include <cmath>

DESCRIBE(FeaturedOfferManager, Component) {}
DESCRIBE(FeaturedOfferStoreItem, WGStoreItem) {
  REQUIRED(text_percent_discount);
}

// From the start, because an offer may be paid in one run and arrive in the next.
static const SceneManager<FeaturedOfferManager> featuredOfferManager(kAllGames,
                                                                     "FeaturedOfferManager",
                                                                     SceneType::Bootstrap, 60);

static constexpr std::string_view pref_last_offer_purchase = "fo_l_p";

int &FeaturedOfferManager::MinimumPurchases = PerWorld(2),
    &FeaturedOfferManager::PostPurchaseDelayDays = PerWorld(3),
    &FeaturedOfferManager::PurchasePercent = PerWorld(20),
    &FeaturedOfferManager::BonusCoinsPercent = PerWorld(10);

static const FeatureKnobs featuredOfferKnobs([]() -> KnobTable {
  return {{"cs.fo.min_p", FeaturedOfferManager::MinimumPurchases, 0},
          {"cs.fo.pp_del", FeaturedOfferManager::PostPurchaseDelayDays, 0, 36500},
          {"cs.fo.p_pct", FeaturedOfferManager::PurchasePercent, 0},
          {"cs.fo.bc_pct", FeaturedOfferManager::BonusCoinsPercent, 0}};
});

void FeaturedOfferManager::InitKestrelSingleton() {
  object()->Survive();
  GameStoreUI::OnCreatePackItems.Add(this, &FeaturedOfferManager::OnCreatePackItems);
  GameStoreUI::OnRefreshDisplay.Add(this, &FeaturedOfferManager::OnRefreshDisplay);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &FeaturedOfferManager::OnPurchaseCompleted);
  LogDebug("initialized.", "#ffffff");
}

void FeaturedOfferManager::LogDebug(std::string_view text, std::string_view color) {
  std::string seconds = PlainAmountText(Decimal(Time::realNow()), "0.00");
  // Pads with zeros to seven characters, so 12.34 becomes 0012.34. The min keeps the unsigned
  // subtraction from wrapping when the text is longer than that.
  seconds.insert(0, 7 - std::min<size_t>(seconds.size(), 7), '0');
  debugLog += Format("{0}s: <color={1}>{2}</color>\n", seconds, color, text);
}

// ---- which one ----

std::optional<PurchaseModel> FeaturedOfferManager::DetermineFeaturedOfferPack() {
  const Player& player = *App::Player();
  const TimeSpan sinceLast = DateTimeCheat::UtcNow() - LastOfferPurchaseTime();
  // A last price of 0 is turned away here also because Choose divides by it. Who never bought an
  // offer has the earliest time as his last, so the pause does not hold him back.
  if (player.num_purchase < MinimumPurchases || player.lastItemPrice <= 0 ||
      sinceLast < TimeSpan::FromDays(PostPurchaseDelayDays))
    return std::nullopt;

  std::vector<PurchaseModel> candidates = WGStoreController::RetrievePurchasePacks();
  // Coin packs are told by their id, not by their contents. The order of the rest is kept, and the
  // choice by price depends on it.
  std::erase_if(candidates,
                [](const PurchaseModel& pack) { return !Contains(pack.id, "credits"); });
  if (candidates.empty()) return std::nullopt;
  PurchaseModel offer = Choose(candidates, player.transactionsAverageAmount, player.lastItemPrice);
  // Whole coins, so that the card can show exactly what is given.
  offer.AddReward("credits", (offer.Credits() * BonusCoinsPercent / 100).Round());
  // Without this mark the completed purchase would look like an ordinary one, and the pause would
  // not begin.
  offer.AddInstruction(PurchaseCommands::Featured_Offer);
  return offer;
}

// Compares the average price with the last one, as a share of the last. An average of 10 and a
// last price of 12 differ by 0.17, which is under a threshold of 0.2, so the next pack above 12 is
// offered. An average of 5 and a last price of 20 differ by 0.75, so the pack nearest to 20 is.
// The candidates must not be empty and last must be above 0.
PurchaseModel FeaturedOfferManager::Choose(const std::vector<PurchaseModel>& candidates,
                                           float average, float last) {
  const float difference = std::abs(average - last) / last;
  const float threshold = static_cast<float>(PurchasePercent) / 100;
  LogDebug("Determining Featured Offer Pack...", "#ffffff");
  LogDebug(Format("percentDifference {0} = Abs(averagePrice {1} - lastPurchasePrice {2}) / "
                  "lastPurchasePrice {3} ...",
                  difference, average, last, last),
           "#c9d6dc");
  // Strictly less, so a PurchasePercent of 0 turns this branch off even when both prices are
  // equal.
  if (difference < threshold) {
    LogDebug(Format("percentDifference {0} is less than PurchasePercentage {1}...", difference,
                    threshold),
             "#63bdec");
    LogDebug(Format("finding next pack higher than lastPurchasePrice {0}...", last), "#8f7bf0");
    // The tiny margin keeps the pack he bought last from counting as dearer through float
    // rounding.
    const auto dearer = std::ranges::find_if(candidates, [last](const PurchaseModel& pack) {
      return pack.sale_price > last * 1.000001f;
    });
    // When nothing is dearer, he gets the last candidate, which is the dearest as long as prices
    // rise.
    PurchaseModel offer = dearer == candidates.end() ? candidates.back() : *dearer;
    offer.AddTrackingInfo("Feature Offer Determined", "Next Higher");
    LogDebug(Format("Determined to show {0} pack!", offer.sale_price), "#3fd0b4");
    return offer;
  }
  // The higher of the two, so one small purchase does not pull the offer down: an average of 20
  // and a last price of 5 look for 20.
  const float highest = std::max(average, last);
  LogDebug(Format("percentDifference {0} is greater than or equal to PurchasePercentage {1}...",
                  difference, threshold),
           "#ffd766");
  LogDebug(Format("Higher value between avg {0} and last {1} = {2}. Finding nearest pack to the "
                  "high value...",
                  average, last, highest),
           "#f7a928");
  PurchaseModel offer = GetPackageNearestToPrice(highest, candidates);
  offer.AddTrackingInfo("Feature Offer Determined", "Current Highest");
  LogDebug(Format("Determined to show {0}!", offer.sale_price), "#3fd0b4");
  return offer;
}

PurchaseModel FeaturedOfferManager::GetPackageNearestToPrice(
    float priceToCompare, const std::vector<PurchaseModel>& availablePacks) {
  // For a price of 12 and packs of 5, 10 and 20 the gaps are 7, 2 and -8; 8 is not below 2, so the
  // walk ends with 10. For 16 the gaps are 11, 6 and -4, so 20 is taken, and the negative gap
  // stops the walk at whatever comes next.
  const PurchaseModel* nearest = &availablePacks.front();
  float keptGap = INFINITY;  // below 0 after the first pack above the price, which ends the walk
  for (const PurchaseModel& pack : availablePacks) {
    const float gap = priceToCompare - pack.sale_price;
    if (std::abs(gap) >= keptGap) break;
    keptGap = gap;
    nearest = &pack;
  }
  return *nearest;
}

// ---- in the store ----

void FeaturedOfferManager::PlaceItem() {
  // The store may hand back no item, so both callers test storeItemInstance afterwards.
  if (SceneObject* item =
          GameStoreUI::Instance()->CoinCategory()->AddFirst("FeaturedOfferStoreItem"))
    storeItemInstance = item->Get<FeaturedOfferStoreItem>();
}

void FeaturedOfferManager::OnCreatePackItems() {
  const std::optional<PurchaseModel> offer = DetermineFeaturedOfferPack();
  if (!offer) return;
  PlaceItem();
  // Position and total are given as 0 here; a refresh passes the pack's real place in the store.
  if (storeItemInstance) storeItemInstance->UpdateUI(*offer, 0, 0, GameStoreUI::Instance());
}

void FeaturedOfferManager::OnRefreshDisplay() {
  const std::optional<PurchaseModel> offer = DetermineFeaturedOfferPack();
  // The player may come to qualify while the store is open, so a refresh can also add the card.
  if (offer && !storeItemInstance) PlaceItem();
  if (!storeItemInstance) return;
  // The card is hidden and not removed, so it can come back with a later offer.
  storeItemInstance->object()->SetActive(offer.has_value());
  // One that was tapped while earlier goods flew is still to be paid: it shows what he will get.
  if (Checkout::IsWaitingIn(storeItemInstance->object())) return;
  GameStoreUI* const store = GameStoreUI::Instance();
  if (offer)
    storeItemInstance->UpdateUI(*offer, store->GetStoreItemIndex(offer->id),
                                store->CoinPackItemsCount(), store);
}

void FeaturedOfferStoreItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                      IStoreUI* storeUI) {
  WGStoreItem::UpdateUI(pack, packIndex, totalPackItems, storeUI);
  // The same knob that set the extra coins, so the label and the gift agree.
  const std::string percent = AmountText(FeaturedOfferManager::BonusCoinsPercent);
  text_percent_discount->SetText(Format("{0}% ", percent) +
                                 Localization::Localize("bonus_upper", "BONUS"));
}

// ---- the pause after a purchase ----

DateTime FeaturedOfferManager::LastOfferPurchaseTime() {
  DateTime time = Prefs::GetTime(pref_last_offer_purchase);
  // A time that was mended is written back, so that later reads start from the corrected one.
  if (TrueTime::MendKept(time)) SetLastOfferPurchaseTime(time);
  return time;
}

void FeaturedOfferManager::SetLastOfferPurchaseTime(DateTime time) {
  Prefs::SetTime(pref_last_offer_purchase, time);
}

void FeaturedOfferManager::OnPurchaseCompleted(const PurchaseModel& purchased) {
  // Buying the same pack from its ordinary card has no such mark and starts no pause.
  if (!purchased.ContainsInstruction(PurchaseCommands::Featured_Offer)) return;
  SetLastOfferPurchaseTime(DateTimeCheat::UtcNow());
}
