/*
 * Builds a purchase from a catalogue entry and turns it into what others need: stored JSON, a
 * reduced copy, a tracking record, short texts. What it gives lies in one JSON object by reward
 * type, filled through AddReward and read through Reward. Of makes the fullest one, as it adds pet
 * cards and borrowed coins to what the dictionary constructor reads.
 */
#include "economy/purchases/PurchaseModel.h"

#include "common/AmountText.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "engine/data/Log.h"
#include "net/tracking/TrackedPurchase.h"

#include <algorithm>

DESCRIBE(PurchaseUserInfo) {
  FIELDS(total_purchase, total_credits);
}

// These names are the keys of the written record, which GoodsOf in PurchasesHandler also compares
// one by one. A field that is not listed, such as isPromoActivated, is lost when the purchase is
// written and read back.
DESCRIBE(PurchaseModel) {
  Field("id", &Described::id).Mark("if any", "null");
  FIELDS(vipApplied, vipAddedCredits, vipAddedGems, vipAddedGoldenCurrency, vipLevel,
         vipContribution, vipFriendsGiftAmount, clubsApplied, clubsContribution);
  Field("price", &Described::price).Mark("if any", "null");
  FIELDS(sale_price, targetSalePrice);
  Field("trackerPurchasePoint", &Described::trackerPurchasePoint).Mark("number");
  FIELDS(ltoModifier, extraInfo, purchaseScale, defaultPackage, promoType, isSubscription);
  Field("PurchaseInstructions", &Described::PurchaseInstructions).Mark("number");
  Field("_PurchaseTrackingInfo", &Described::PurchaseTrackingInfo);
  FIELDS(rewards, PrePurchaseUserInfo);
  Field("Sku", &Described::Sku).Mark("if any", "null");
  Field("originalPrice", &Described::originalPrice).Mark("if any", "null");
  FIELDS(extras);
}

namespace {

std::string Dollars(float price, std::string_view pattern) {
  return "$" + PlainAmountText(Json(price).Decimal(), pattern);
}

float FloatOf(const Json& number) {
  float value = 0;
  FromText(number.Text(), value);
  return value;
}

// Other offers name a coin pack only to show what they are worth.
bool GivesCoinsOfItsReference(std::string_view id) {
  // The first test takes any id with the word in it, the second only the exact id:
  // "id_waterfall_2" passes, "id_starter_pack_2" does not.
  return Contains(id, "waterfall") || id == "id_starter_pack";
}

}  // namespace

std::string PurchaseUserInfo::ToString() const {
  return Format("[PurchaseUserInfo] total_purchase: {0}, total_credits: {1}", total_purchase,
                total_credits);
}

// ---- from the catalogue ----

PurchaseModel::PurchaseModel(const JsonDictionary& package)
    : id(package.getSafeString("id")), sale_price(package.getFloat("sale_price", 1)) {
  // Types that the package lacks are added as zero, so all seven keys exist afterwards. Whoever
  // asks whether a purchase gives something must look at the amounts, as Rebuild in
  // PurchasesHandler does, and not at the keys.
  for (const char* type :
       {"credits", "gems", "pets_food", "golden_currency", "dice_rolls", "keys", "spins"})
    AddReward(type, package.Contains(type) ? package.getDecimal(type) : Decimal());
  // sale_price is set by now, so it can stand in for a missing regular price: 1299.5 becomes
  // "$1,299.50", and a package with neither gets "$1.00".
  price = package.getData()["regular_price"].Text(Dollars(sale_price, "#,##0.00"));
}

PurchaseModel::PurchaseModel(const Json& packageDefinition)
    : id(packageDefinition["id"].Text()), sale_price(FloatOf(packageDefinition["sale_price"])) {
  if (packageDefinition.Has("regular_price")) price = packageDefinition["regular_price"].Text();
  for (const char* type :
       {"credits", "gems", "pets_food", "golden_currency", "pet_cards", "dice_rolls"})
    if (packageDefinition.Has(type)) AddReward(type, packageDefinition[type].Decimal());
}

std::optional<PurchaseModel> PurchaseModel::Of(std::string_view packageId) {
  const auto package = PackagesManager::GetPackageById(packageId);
  if (!package) return std::nullopt;
  PurchaseModel purchase(*package);
  if (package->Contains("pet_cards"))
    purchase.AddReward("pet_cards", package->getDecimal("pet_cards"));
  // The constructor has left credits at 0 here, so the sum is just the total of the pack it names.
  // If that pack is unknown, credits stay 0.
  if (GivesCoinsOfItsReference(packageId) && !package->Contains("credits"))
    if (const auto pack = PackagesManager::GetPackageById(package->getSafeString("credit_package")))
      purchase.AddReward("credits", PackagesManager::GetTotalAmountByPackage(*pack, "credits"));
  return purchase;
}

// A new field that must outlast the wait for the store has to be copied here. GoodsOf in
// PurchasesHandler starts from this copy too.
PurchaseModel PurchaseModel::PendingCopy() const {
  PurchaseModel copy;
  copy.Sku = Sku;
  copy.id = id;
  copy.price = price;
  copy.sale_price = sale_price;
  copy.trackerPurchasePoint = trackerPurchasePoint;
  copy.PurchaseInstructions = PurchaseInstructions;
  copy.PurchaseTrackingInfo = PurchaseTrackingInfo;
  copy.rewards = rewards;
  copy.extras = extras;
  return copy;
}

bool PurchaseModel::IsGoldenTicket() const {
  return id == StoreConfig::id_golden_ticket_subscription;
}

// ---- price, rewards, instructions ----

std::string PurchaseModel::LocalPrice() const {
  return price.empty() ? Dollars(sale_price, "0.00") : price;
}

void PurchaseModel::AddReward(std::string_view rewardType, const Decimal& amount) {
  // Adds up: 100 credits and then 50 make 150.
  rewards.Set(rewardType, Reward(rewardType) + amount);
}

Decimal PurchaseModel::Reward(std::string_view rewardType) const {
  return rewards[rewardType].Decimal();
}

bool PurchaseModel::ContainsInstruction(PurchaseCommands instruction) const {
  return std::ranges::find(PurchaseInstructions, instruction) != PurchaseInstructions.end();
}

void PurchaseModel::AddInstruction(PurchaseCommands instruction) {
  if (!ContainsInstruction(instruction)) PurchaseInstructions.push_back(instruction);
}

void PurchaseModel::RemoveInstruction(PurchaseCommands instruction) {
  std::erase(PurchaseInstructions, instruction);
}

Decimal PurchaseModel::VipAddedAmount() const {
  return std::max(vipAddedCredits, Decimal());
}

// ---- for tracking ----

int PurchaseModel::PurchaseScale() const {
  // A scale once found wins, even if the id has changed since. Otherwise only the last character
  // counts: "id_credits3" gives 3, "id_credits12" gives 2. An id without a digit at its end gives
  // 0, which is not kept, so a later call looks again.
  if (purchaseScale >= 0) return purchaseScale;
  if (id.empty() || id.back() < '0' || id.back() > '9') return 0;
  return purchaseScale = id.back() - '0';
}

void PurchaseModel::AddTrackingInfo(std::string_view infoKey, Json infoValue) {
  // The first value stays; a second one for the same key is logged and dropped.
  if (PurchaseTrackingInfo.Has(infoKey))
    return Log::Error(id, " has the tracking info ", infoKey, " twice");
  PurchaseTrackingInfo.Set(infoKey, std::move(infoValue));
}

// nativePurchase stays empty, as the model knows nothing of the store's receipt; Grant in
// PurchasesHandler fills it in afterwards.
TrackedPurchase PurchaseModel::ForTracking() const {
  return {.Sku = Sku,
          .id = id,
          .sale_price = sale_price,
          .targetSalePrice = targetSalePrice,
          .trackerPurchasePoint = trackerPurchasePoint,
          .ltoModifier = ltoModifier,
          .isFeaturedOffer = ContainsInstruction(PurchaseCommands::Featured_Offer),
          .Credits = Credits(),
          .Gems = Gems(),
          .GoldenCurrency = GoldenCurrency(),
          .Spins = Spins(),
          .PetsFood = PetsFood(),
          .PetCards = PetCards(),
          .vipApplied = vipApplied,
          .vipLevel = vipLevel,
          .vipAddedCredits = vipAddedCredits,
          .vipAddedGems = vipAddedGems,
          .vipContribution = vipContribution,
          .PrePurchaseUserInfo = {PrePurchaseUserInfo.total_purchase,
                                  PrePurchaseUserInfo.total_credits},
          .trackingInfo = PurchaseTrackingInfo,
          .nativePurchase = {}};
}

// ---- as text ----

std::string PurchaseModel::ToShortString() const {
  return Format("InternalId:{0}, sale_price:{1}, rewards:{2}", id, sale_price,
                rewards.WritePretty());
}
