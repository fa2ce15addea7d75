#pragma once
// One purchase of a package, from the card that offers it to the grant: what it costs, what it
// gives and where the player came from. A feature makes it from the catalogue, adds what only it
// knows, and hands it to Checkout::Buy.

#include "net/JsonSerializable.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <vector>

class JsonDictionary;
struct TrackedPurchase;

enum class PurchaseCommands {
  Resumed,  // its record was lost, and it was made anew from the catalogue
  Featured_Offer,
  Store_Purchase,
};
ENUM_NAMES(PurchaseCommands, Resumed, Featured_Offer, Store_Purchase)

// The player just before the goods are given.
struct PurchaseUserInfo : EncodableModel {
  float total_purchase = 0;    // US dollars
  Decimal total_credits = -1;  // -1: nobody looked

  std::string ToString() const;
};

struct PurchaseModel : JsonSerializable<PurchaseModel> {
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

  std::string price;          // as the store writes it; empty until it is known
  float sale_price = 0;       // US dollars
  float targetSalePrice = 0;  // what an offer is measured against
  std::string LocalPrice() const;

  // ---- what it gives, by "credits", "gems" ... ----
  Json rewards = Json::EmptyObject();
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
  int PurchaseScale() const;       // the last digit of the id; 0 without one
  mutable int purchaseScale = -1;  // the same, once somebody has asked
  Json PurchaseTrackingInfo = Json::EmptyObject();
  void AddTrackingInfo(std::string_view infoKey, Json infoValue);  // each key once
  TrackedPurchase ForTracking() const;

  // ---- as text ----
  std::string ToString() const { return ToCustomString(); }
  std::string ToCustomString() const { return Serialize(JsonFormat::Indented); }
  std::string ToShortString() const;
};
