/*
 * Builds a package list afresh at each request: the definitions give the raw list, coin packs are
 * scaled, and amendments kept by package id are laid over the result last. Lookups by index, id or
 * ticket go through these lists, so a change made with Amend shows at the next request. The chosen
 * definitions, the amendments and the best price found so far are shared state. GameEcon reads the
 * packs through a function pointer that is set at start-up.
 */
#include "economy/catalogue/PackagesManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/EconConfig.h"
#include "app/econ/GameEcon.h"
#include "app/support/KVQDebug.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace {

using Key = PackagesManager::Key;

struct State {
  std::shared_ptr<PackageDefinitions> myDef;
  std::map<std::string, Json> amendments;  // by package id
  // Zero or less means that no list has supplied a best price yet.
  float knownBestValuePrice = -1;
}& state = PerWorld();

std::string IdOf(const Json& package) {
  return package[PackagesManager::ID].Text();
}

// Goes by the text of the id alone, not by the product type in StoreConfig: "id_removeAds1"
// matches, "id_credits1" does not.
bool IsNonConsumableId(std::string_view id) {
  return Contains(id, "remove");
}

// An amendment for an id that the list lacks is simply not used here, and packages that share an
// id all get it.
PackagesManager::Packages Amended(PackagesManager::Packages packages) {
  for (Json& package : packages) {
    const auto changes = state.amendments.find(IdOf(package));
    if (changes == state.amendments.end()) continue;
    for (const auto& [key, value] : changes->second.Members()) package.Set(key, value);
  }
  return packages;
}

// The economy measures offers by the plain packs.
std::vector<GameEcon::PackOnSale> PacksOnSale(std::string_view kind) {
  std::vector<GameEcon::PackOnSale> packs;
  for (const Json& package : PackagesManager::GetListToUseForGame(kind)) {
    if (IsNonConsumableId(IdOf(package))) continue;
    packs.push_back(
        {JsonDictionary(package).getFloat(PackagesManager::PRICE, 1), package[kind].Decimal()});
  }
  return packs;
}
// Initialising this constant is what hands the function to GameEcon; its value does not matter.
const bool joined = (GameEcon::PacksOnSale = &PacksOnSale);

}  // namespace

// The game's own definitions come first, and the base class steps in when it has none. The choice
// is kept after the first call, but the lists are still asked for each time.
const PackageDefinitions& PackagesManager::getDef() {
  if (!state.myDef) state.myDef = MetaGame().getDefinitions();
  if (!state.myDef) state.myDef = std::make_shared<PackageDefinitions>();
  return *state.myDef;
}

// ---- lists ----

PackagesManager::Packages PackagesManager::GetListToUseForGame(Key packageType) {
  if (packageType == PETS_FOOD) return Amended(getDef().PetsFoodPackages());
  if (packageType == DICE_ROLLS) return Amended(getDef().DiceRollPackages());
  if (packageType == GEMS) return Amended(getDef().GemsPackages());
  if (packageType == SPINS) return Amended(getDef().SpinPackages());
  if (packageType == SPECIAL) return Amended(getDef().SpecialPackages());
  return GetCreditsForGame();
}

PackagesManager::Packages PackagesManager::GetCreditsForGame() {
  PackagesManager::Packages packages = getDef().StandardCreditsScheme();
  // The order matters. Scaling comes first, so the coins of "id_removeAds1" are then set to an
  // amount that is not multiplied. Amendments come last, so an amended coin amount is final too:
  // with a multiplier of 10, a pack of 500 gives 5000, but one amended to 700 gives 700.
  TransformCreditPacks(packages, GetCreditPackMultiplierForGame());
  const auto noAds = std::ranges::find(packages, "id_removeAds1", IdOf);
  if (noAds != packages.end()) noAds->Set(CREDITS, App::getGameEcon()->NoAdsStarterPackCoinAmount);
  return Amended(std::move(packages));
}

PackagesManager::Packages PackagesManager::GetBundles() {
  return Amended(getDef().BundlesPackages());
}

std::vector<JsonDictionary> PackagesManager::GetPackages(Key packageType) {
  std::vector<JsonDictionary> readers;
  for (Json& package : GetListToUseForGame(packageType)) readers.emplace_back(std::move(package));
  return readers;
}

int PackagesManager::GetAdPackageCount(Key packageType) {
  return static_cast<int>(std::ranges::count_if(
      GetListToUseForGame(packageType),
      [](const Json& package) { return Contains(IdOf(package), REMOVEADS); }));
}

// ---- one package ----

JsonDictionary PackagesManager::GetPackageByIndex(Key packageType, int index) {
  // at() throws for an index past the end; a negative one turns into a huge size_t and throws as
  // well.
  return JsonDictionary(GetListToUseForGame(packageType).at(static_cast<size_t>(index)));
}

float PackagesManager::GetPriceByIndex(Key packageType, int index) {
  return GetPackageByIndex(packageType, index).getFloat(PRICE, 1);
}

// Steps forward over packages that remove ads. In a list of A, "id_removeAds1", B, index 1 gives
// the amount of B, and so does index 2. If no other package follows, at() throws.
Decimal PackagesManager::GetCreditsAmountByIndex(Key packageType, int packageIndex) {
  const PackagesManager::Packages packages = GetListToUseForGame(packageType);
  auto index = static_cast<size_t>(packageIndex);
  while (IsNonConsumableId(IdOf(packages.at(index)))) ++index;
  return GetTotalAmountByPackage(packages[index], packageType);
}

// A guess from the text of the id: "id_gems2" gives GEMS, while "id_spins1" and "id_removeAds1"
// both fall to SPECIAL. Callers that need certainty must look the package up.
Key PackagesManager::InferPackageKind(std::string_view packageId) {
  if (Contains(packageId, CREDITS)) return CREDITS;
  return Contains(packageId, GEMS) ? GEMS : SPECIAL;
}

std::optional<JsonDictionary> PackagesManager::GetPackageById(std::string_view packageId) {
  const auto findIn =
      [&](const PackagesManager::Packages& packages) -> std::optional<JsonDictionary> {
    const auto found = std::ranges::find(packages, packageId, IdOf);
    return found == packages.end() ? std::nullopt : std::optional(JsonDictionary(*found));
  };
  // The guessed kind goes first to spare building the other lists; a wrong guess costs time but
  // not the result. "id_spins1" is sought among the specials, coins, gems and pet food before the
  // spins. The first match wins if an id stands in several lists.
  for (const Key kind : {InferPackageKind(packageId), CREDITS, GEMS, PETS_FOOD, SPINS, DICE_ROLLS})
    if (auto package = findIn(GetListToUseForGame(kind))) return package;
  if (auto bundle = findIn(GetBundles())) return bundle;
  return findIn(GetListToUseForGame(SPECIAL));
}

JsonDictionary PackagesManager::GetPackageBySubscriptionID(Key packageType,
                                                           SubScriptionType instruction) {
  const Key ticket = instruction == SubScriptionType::GOLDEN_TICKET ? GOLDEN_TICKET : SILVER_TICKET;
  // The ticket's name may stand anywhere in the id, and the first package that has it is taken.
  for (const Json& package : GetListToUseForGame(packageType))
    if (Contains(IdOf(package), ticket))
      return JsonDictionary(MetaGame().FilterSubscriptionDictionary(package));
  return {};
}

Decimal PackagesManager::GetTotalAmountByPackage(const Json& thePack, Key currencyType) {
  return thePack[currencyType].Decimal();
}

Decimal PackagesManager::GetTotalAmountByPackage(const JsonDictionary& pack, Key currencyType) {
  return GetTotalAmountByPackage(pack.getData(), currencyType);
}

std::string PackagesManager::GetPackagePrice(const std::optional<JsonDictionary>& package) {
  if (!package || package->getData().empty()) return "";
  // The store's own price text wins, as it carries the local currency; otherwise the catalogue
  // price is shown in dollars.
  return package->getSafeString(LOC_PRICE, "$" + package->getSafeString(PRICE));
}

bool PackagesManager::IsNonConsumable(const PurchaseModel& purchase) {
  return IsNonConsumableId(purchase.id);
}

// Prices of 4.99, 19.99 and 9.99 give 19.99, and later calls return that without looking at their
// list. A list without a positive price settles nothing, so the next call searches again.
float PackagesManager::GetBestValuePackPrice(const std::vector<PurchaseModel>& unfiltered) {
  float& best = state.knownBestValuePrice;
  if (best > 0) return best;
  for (const PurchaseModel& pack : unfiltered) best = std::max(best, pack.sale_price);
  return best;
}

// Relies on an earlier call of the other overload with a list; before that it logs an error and
// gives 0.
float PackagesManager::GetBestValuePackPrice() {
  if (state.knownBestValuePrice > 0) return state.knownBestValuePrice;
  Log::Error("PackagesManager:GetBestValuePackPrice: unknown best value price");
  return 0;
}

// ---- changes ----

Decimal PackagesManager::GetCreditPackMultiplierForGame() {
  return App::Configuration()->econConfig->CreditPackMultiplier;
}

// Works in place and keeps no mark of having run, so a second pass over the same list would scale
// it twice.
void PackagesManager::TransformCreditPacks(PackagesManager::Packages& creditPacks,
                                           const Decimal& multiplier) {
  for (Json& package : creditPacks) package.Set(CREDITS, package[CREDITS].Decimal() * multiplier);
}

void PackagesManager::UpdateCreditsFromStore(const std::map<std::string, std::string>& items) {
  Json told = Json::EmptyObject();
  for (const auto& [id, price] : items) {
    // Ids of any list will do, not only those of coin packs. The JSON object beside it serves the
    // log alone.
    Amend(id, LOC_PRICE, price);
    told.Set(id, price);
  }
  KVQDebug::Log("UpdateCreditsFromStore ::\n" + told.WritePretty());
}

// The id is not checked. A later value for the same key replaces the earlier one, and other keys
// stay.
void PackagesManager::Amend(std::string_view packageId, Key key, Json value) {
  state.amendments[std::string(packageId)].Set(key, std::move(value));
}
