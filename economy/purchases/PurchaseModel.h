#pragma once
// One purchase of a package, from the card that offers it to the grant: what it costs, what it
// gives and where the player came from. A feature makes it from the catalogue, adds what only it
// knows, and hands it to Checkout::Buy.

#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "net/JsonSerializable.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class JsonDictionary;
struct TrackedPurchase;

enum class PurchaseCommands {
  Resumed,  // its record was lost, and it was made anew from the catalogue
  Featured_Offer,
  Store_Purchase,
};

// The player just before the goods are given.
struct PurchaseUserInfo {
  float total_purchase = 0;    // US dollars
  Decimal total_credits = -1;  // -1: nobody looked

  std::string ToString() const;
};

struct PurchaseModel {
  PurchaseModel() = default;
  // With seven amounts, zeros too, but never pet cards; without a price it costs a dollar.
  explicit PurchaseModel(const JsonDictionary& package);
  // With only the amounts and prices that are there, but never keys or spins.
  explicit PurchaseModel(const Json& packageDefinition);
  // With all that the catalogue says the package gives; none for an unknown id.
  static std::optional<PurchaseModel> Of(std::string_view packageId);

  // What is kept while the store is at work, and what the hooks get: product, price, purchase
  // point, instructions, tracking facts and rewards. All else is as in a new one.
  PurchaseModel PendingCopy() const;

  std::string id;   // of the package: "id_credits3"
  std::string Sku;  // of the store's product; this and isSubscription are filled when it starts
  bool isSubscription = false;
  bool IsGoldenTicket() const;

  std::optional<std::string> price;  // as the store writes it
  float sale_price = 0;              // US dollars
  float targetSalePrice = 0;         // what an offer is measured against
  std::string LocalPrice() const;

  // ---- what it gives, by "credits", "gems" ... ----
  std::vector<std::pair<std::string, Decimal>> rewards;
  void AddReward(std::string_view rewardType, const Decimal& amount);
  Decimal Reward(std::string_view rewardType) const;
  Decimal Credits() const { return Reward("credits"); }
  Decimal Gems() const { return Reward("gems"); }
  Decimal PetsFood() const { return Reward("pets_food"); }
  Decimal PetCards() const { return Reward("pet_cards"); }
  Decimal DiceRolls() const { return Reward("dice_rolls"); }
  Decimal GoldenCurrency() const { return Reward("golden_currency"); }
  Decimal Keys() const { return Reward("keys"); }
  Decimal Spins() const { return Reward("spins"); }

  std::vector<PurchaseCommands> PurchaseInstructions;
  bool ContainsInstruction(PurchaseCommands instruction) const;
  void AddInstruction(PurchaseCommands instruction);
  void RemoveInstruction(PurchaseCommands instruction);  // Nothing calls this yet.

  Json extras;  // of the place in which it is made, see PurchaseExtra

  // ---- what loyalty and clubs added ----
  bool vipApplied = false;
  Decimal vipAddedCredits, vipAddedGems, vipAddedGoldenCurrency;
  int vipLevel = 0, vipContribution = 0, vipFriendsGiftAmount = 0;
  Decimal VipAddedAmount() const;  // Nothing calls this yet.
  bool clubsApplied = false;
  int clubsContribution = 0;

  // ---- for tracking ----
  // Unknown: PurchasePoint::current, when the purchase starts.
  TrackerPurchasePoints trackerPurchasePoint = TrackerPurchasePoints::Unknown;
  std::string ltoModifier = "kvq_default";  // which limited offer
  std::string extraInfo, promoType, originalPrice;
  int defaultPackage = -1;
  bool isPromoActivated = false;  // never stored
  PurchaseUserInfo PrePurchaseUserInfo;
  int PurchaseScale() const;  // the last digit of the id; 0 without one
  const Json& PurchaseTrackingInfo() const { return trackingInfo_; }  // Nothing calls this yet.
  void AddTrackingInfo(std::string_view infoKey, Json infoValue);     // each key once
  TrackedPurchase ForTracking() const;

  // ---- as text ----
  Json Encode() const;
  static std::optional<PurchaseModel> Decode(const Json& json);  // none for what is no object
  std::string Serialize(JsonFormat format = JsonFormat::Compact) const;
  static std::optional<PurchaseModel> Deserialize(std::string_view text);
  std::string ToString() const { return ToCustomString(); }
  std::string ToCustomString() const { return Serialize(JsonFormat::Indented); }
  std::string ToShortString() const;

 private:
  mutable int purchaseScale_ = -1;
  Json trackingInfo_ = Json::EmptyObject();
};
