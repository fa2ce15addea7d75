#include "economy/purchases/PurchaseModel.h"

#include "common/AmountText.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "engine/data/Log.h"
#include "net/tracking/TrackedPurchase.h"

#include <algorithm>

namespace {

std::string Dollars(float price, std::string_view pattern) {
  return "$" + PlainAmountText(Json(price).Decimal(), pattern);
}

float FloatOf(const Json& number) {
  float value = 0;
  FromText(number.Text(), value);
  return value;
}

Json NullIfEmpty(const std::string& text) {
  return text.empty() ? Json() : Json(text);
}

Json RewardsOf(const PurchaseModel& purchase) {
  Json rewards = Json::EmptyObject();
  for (const auto& [type, amount] : purchase.rewards) rewards.Set(type, amount);
  return rewards;
}

// Other offers name a coin pack only to show what they are worth.
bool GivesCoinsOfItsReference(std::string_view id) {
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
  for (const char* type :
       {"credits", "gems", "pets_food", "golden_currency", "dice_rolls", "keys", "spins"})
    AddReward(type, package.Contains(type) ? package.getDecimal(type) : Decimal());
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
  if (GivesCoinsOfItsReference(packageId) && !package->Contains("credits"))
    if (const auto pack = PackagesManager::GetPackageById(package->getSafeString("credit_package")))
      purchase.AddReward("credits", PackagesManager::GetTotalAmountByPackage(*pack, "credits"));
  return purchase;
}

PurchaseModel PurchaseModel::PendingCopy() const {
  PurchaseModel copy;
  copy.Sku = Sku;
  copy.id = id;
  copy.price = price;
  copy.sale_price = sale_price;
  copy.trackerPurchasePoint = trackerPurchasePoint;
  copy.PurchaseInstructions = PurchaseInstructions;
  copy.trackingInfo_ = trackingInfo_;
  copy.rewards = rewards;
  copy.extras = extras;
  return copy;
}

bool PurchaseModel::IsGoldenTicket() const {
  return id == StoreConfig::id_golden_ticket_subscription;
}

// ---- price, rewards, instructions ----

std::string PurchaseModel::LocalPrice() const {
  return price ? *price : Dollars(sale_price, "0.00");
}

void PurchaseModel::AddReward(std::string_view rewardType, const Decimal& amount) {
  for (auto& [type, sum] : rewards)
    if (type == rewardType) return void(sum += amount);
  rewards.emplace_back(rewardType, amount);
}

Decimal PurchaseModel::Reward(std::string_view rewardType) const {
  for (const auto& [type, amount] : rewards)
    if (type == rewardType) return amount;
  return 0;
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
  if (purchaseScale_ >= 0) return purchaseScale_;
  if (id.empty() || id.back() < '0' || id.back() > '9') return 0;
  return purchaseScale_ = id.back() - '0';
}

void PurchaseModel::AddTrackingInfo(std::string_view infoKey, Json infoValue) {
  if (trackingInfo_.Has(infoKey))
    return Log::Error(id, " has the tracking info ", infoKey, " twice");
  trackingInfo_.Set(infoKey, std::move(infoValue));
}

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
          .trackingInfo = trackingInfo_,
          .nativePurchase = {}};
}

// ---- as text; saves of older versions have these keys ----

Json PurchaseModel::Encode() const {
  Json instructions = Json::EmptyArray();
  for (const PurchaseCommands instruction : PurchaseInstructions)
    instructions.Add(static_cast<int>(instruction));
  return Json()
      .Set("id", NullIfEmpty(id))
      .Set("vipApplied", vipApplied)
      .Set("vipAddedCredits", vipAddedCredits)
      .Set("vipAddedGems", vipAddedGems)
      .Set("vipAddedGoldenCurrency", vipAddedGoldenCurrency)
      .Set("vipLevel", vipLevel)
      .Set("vipContribution", vipContribution)
      .Set("vipFriendsGiftAmount", vipFriendsGiftAmount)
      .Set("clubsApplied", clubsApplied)
      .Set("clubsContribution", clubsContribution)
      .Set("price", price ? Json(*price) : Json())
      .Set("sale_price", sale_price)
      .Set("targetSalePrice", targetSalePrice)
      .Set("trackerPurchasePoint", static_cast<int>(trackerPurchasePoint))
      .Set("ltoModifier", ltoModifier)
      .Set("extraInfo", extraInfo)
      .Set("purchaseScale", purchaseScale_)
      .Set("defaultPackage", defaultPackage)
      .Set("promoType", promoType)
      .Set("isSubscription", isSubscription)
      .Set("PurchaseInstructions", instructions)
      .Set("_PurchaseTrackingInfo", trackingInfo_)
      .Set("rewards", RewardsOf(*this))
      .Set("PrePurchaseUserInfo", Json()
                                      .Set("total_purchase", PrePurchaseUserInfo.total_purchase)
                                      .Set("total_credits", PrePurchaseUserInfo.total_credits))
      .Set("Sku", NullIfEmpty(Sku))
      .Set("originalPrice", NullIfEmpty(originalPrice))
      .Set("extras", extras);
}

std::optional<PurchaseModel> PurchaseModel::Decode(const Json& json) {
  if (!json.IsObject()) return std::nullopt;
  PurchaseModel model;
  const auto read = [](const Json& value, auto& field) {
    if (!value.IsNull()) FromText(value.Text(), field);
  };
  read(json["id"], model.id);
  read(json["vipApplied"], model.vipApplied);
  read(json["vipAddedCredits"], model.vipAddedCredits);
  read(json["vipAddedGems"], model.vipAddedGems);
  read(json["vipAddedGoldenCurrency"], model.vipAddedGoldenCurrency);
  read(json["vipLevel"], model.vipLevel);
  read(json["vipContribution"], model.vipContribution);
  read(json["vipFriendsGiftAmount"], model.vipFriendsGiftAmount);
  read(json["clubsApplied"], model.clubsApplied);
  read(json["clubsContribution"], model.clubsContribution);
  if (!json["price"].IsNull()) model.price = json["price"].Text();
  read(json["sale_price"], model.sale_price);
  read(json["targetSalePrice"], model.targetSalePrice);
  read(json["trackerPurchasePoint"], model.trackerPurchasePoint);
  read(json["ltoModifier"], model.ltoModifier);
  read(json["extraInfo"], model.extraInfo);
  read(json["purchaseScale"], model.purchaseScale_);
  read(json["defaultPackage"], model.defaultPackage);
  read(json["promoType"], model.promoType);
  read(json["isSubscription"], model.isSubscription);
  for (const Json& instruction : json["PurchaseInstructions"])
    model.AddInstruction(static_cast<PurchaseCommands>(instruction.Int(-1)));
  if (json["_PurchaseTrackingInfo"].IsObject()) model.trackingInfo_ = json["_PurchaseTrackingInfo"];
  for (const auto& [type, amount] : json["rewards"].Members())
    model.AddReward(type, amount.Decimal());
  read(json["PrePurchaseUserInfo"]["total_purchase"], model.PrePurchaseUserInfo.total_purchase);
  read(json["PrePurchaseUserInfo"]["total_credits"], model.PrePurchaseUserInfo.total_credits);
  read(json["Sku"], model.Sku);
  read(json["originalPrice"], model.originalPrice);
  model.extras = json["extras"];
  return model;
}

std::string PurchaseModel::Serialize(JsonFormat format) const {
  return format == JsonFormat::Compact ? Encode().Write() : Encode().WritePretty();
}

std::optional<PurchaseModel> PurchaseModel::Deserialize(std::string_view text) {
  return Decode(Json::Parse(text).value_or(Json()));
}

std::string PurchaseModel::ToShortString() const {
  return Format("InternalId:{0}, sale_price:{1}, rewards:{2}", id, sale_price,
                RewardsOf(*this).WritePretty());
}
