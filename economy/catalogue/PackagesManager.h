#pragma once
// The catalogue as the running game sells it: the lists of its PackageDefinitions, with coins
// scaled for the game and the prices that the store has told. What comes out is a copy; Amend
// changes a package for everybody.

#include "economy/catalogue/PackageDefinitions.h"
#include "economy/catalogue/SubScriptionType.h"
#include "net/JsonDictionary.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct PurchaseModel;

class PackagesManager {
 public:
  using Packages = PackageDefinitions::Packages;
  using Key = std::string_view;

  // Keys of a package. CREDITS, GEMS, PETS_FOOD, SPINS, DICE_ROLLS and SPECIAL are also the kinds
  // of lists; any other kind means CREDITS.
  static constexpr Key ID = "id", PRICE = "sale_price", LOC_PRICE = "regular_price";
  static constexpr Key CREDITS = "credits", GEMS = "gems", PETS_FOOD = "pets_food",
                       PET_CARDS = "pet_cards", DICE_ROLLS = "dice_rolls", KEYS = "keys",
                       SPINS = "spins", GOLDEN_CURRENCY = "golden_currency";
  static constexpr Key SPECIAL = "special";
  // Parts of ids.
  static constexpr Key REMOVEADS = "removeAds", GOLDEN_TICKET = "golden_ticket",
                       SILVER_TICKET = "silver_ticket";

  static const PackageDefinitions& getDef();

  // ---- lists ----
  static Packages GetListToUseForGame(Key packageType);
  static Packages GetCreditsForGame();
  static Packages GetBundles();
  static std::vector<JsonDictionary> GetPackages(Key packageType);
  // Nothing calls this yet.
  static std::vector<JsonDictionary> GetPackagesByType(Key type) { return GetPackages(type); }
  static int GetAdPackageCount(Key packageType);  // Nothing calls this yet.

  // ---- one package; an index must lie inside its list ----
  static JsonDictionary GetPackageByIndex(Key packageType, int index);
  static float GetPriceByIndex(Key packageType, int index);  // Nothing calls this yet.
  // Nothing calls this yet. Of the first package from there on that can be bought again and again.
  static Decimal GetCreditsAmountByIndex(Key packageType, int packageIndex);
  static Key InferPackageKind(std::string_view packageId);
  static std::optional<JsonDictionary> GetPackageById(std::string_view packageId);  // of any list
  // As the game adjusts it; empty when the list has no such ticket.
  static JsonDictionary GetPackageBySubscriptionID(Key packageType, SubScriptionType instruction);

  static Decimal GetTotalAmountByPackage(const Json& thePack, Key currencyType);
  static Decimal GetTotalAmountByPackage(const JsonDictionary& pack, Key currencyType);
  // Nothing calls this yet.
  static std::string GetPackagePrice(const std::optional<JsonDictionary>& package);
  static bool IsNonConsumable(const PurchaseModel& purchase);

  // The highest price of the first list that it is given, for the rest of the run.
  static float GetBestValuePackPrice(const std::vector<PurchaseModel>& unfiltered);
  static float GetBestValuePackPrice();

  // ---- changes ----
  static Decimal GetCreditPackMultiplierForGame();
  static void TransformCreditPacks(Packages& creditPacks, const Decimal& multiplier);
  // The store's price text by internal id.
  static void UpdateCreditsFromStore(const std::map<std::string, std::string>& items);
  // For the rest of the run, as when a knob sets a bundle's cap.
  static void Amend(std::string_view packageId, Key key, Json value);
};
