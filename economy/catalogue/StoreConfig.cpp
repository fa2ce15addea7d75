/*
 * Expands a compact table into one product for each internal id, with its store id and type, and
 * answers lookups in both directions. The full list is kept apart from the list on sale:
 * SetProduct edits the first and derives the second from it again, while lookups read only the
 * second. Pointers that lookups return therefore hold only until the next SetProduct.
 */
#include "economy/catalogue/StoreConfig.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "engine/data/Log.h"

#include <algorithm>

namespace {

using enum ProductDetails::ProductType;

// One id, or several that end in the numbers from `first` to `last`.
struct Run {
  std::string_view stem;
  // Left at -1, the constructor's loop runs exactly once and adds no number to the stem.
  int first = -1, last = -1;
  ProductDetails::ProductType type = Consumable;
};

// The order here is the order of the lists handed out, so "id_credits199" comes between
// "id_credits1" and "id_credits2".
constexpr Run kEntries[] = {
    {"id_credits1"},
    {"id_credits199"},
    {"id_credits", 2, 10},
    {"id_removeAds", 1, 4, NonConsumable},
    {"id_waterfall_", 0, 7},
    {.stem = StoreConfig::id_golden_ticket_subscription, .type = Subscription},
    {.stem = StoreConfig::id_silver_ticket_subscription, .type = Subscription},
    {"id_starter_pack"},
    {"id_starter_dice_pack"},
    {"id_piggy_bank_nonbuyer"},
    {"id_piggy_bank_lapse", 1, 3},
    {"id_piggy_bank_tier", 0, 5},
    {"id_super_bundle_nonbuyer"},
    {"id_super_bundle_lapse", 1, 3},
    {"id_gems", 1, 6},
    {"id_pets_food", 1, 7},
    {"id_dice_roll", 1, 3},
    {"id_bundles", 0, 6},
    {"quizline_bundle1"},
    {"id_keyPack", 1, 3},
    {"id_spins", 1, 6},
    {"larder_lux_ooc_bundle"},
    {"larder_lux_oos_free", 1, 2},
    {"larder_lux_oos_paid", 1, 3},
    {"id_piggybank_raid_", 1, 5},
    {"id_season_plus_pass"},
    {"quizline_progressive_sale_", 1, 3},
};

// Stores take small letters only: "id_removeAds1" is "removeads1".
std::string SkuOf(std::string_view id) {
  // Only a leading "id_" is cut off: "id_keyPack2" becomes "keypack2", but "quizline_bundle1"
  // stays as it is.
  return ToLower(id.starts_with("id_") ? id.substr(3) : id);
}

bool IsOffSale(const ProductDetails& product) {
  return product.sku.empty() || Contains(product.sku, "?") || product.sku == "not currently used";
}

const Step make(kAllGames, AppConfigs::Defaults(), 0,
                [](AppConfigs& configs) { configs.storeConfig = std::make_shared<StoreConfig>(); });

}  // namespace

// Consumables and non-consumables both count as INAPP.
bool ProductDetails::isCategory(Category category) const {
  return category == (productType == Subscription ? Category::SUBS : Category::INAPP);
}

StoreConfig::StoreConfig() {
  for (const Run& run : kEntries) {
    // {"id_gems", 1, 6} gives "id_gems1" to "id_gems6". A run may start at 0, which is written
    // out, as in "id_waterfall_0"; only a negative number is left off.
    for (int number = run.first; number <= run.last; ++number) {
      const std::string id = Concat(run.stem, number < 0 ? "" : ToText(number));
      entries_.push_back({id, SkuOf(id), run.type});
    }
  }
  prodDetails_ = entries_;
}

const StoreConfig& StoreConfig::Current() {
  return *App::Configuration()->storeConfig;
}

// Changes existing entries only; an unknown id is logged and nothing is added.
void StoreConfig::SetProduct(std::string_view internalId, std::string_view sku,
                             ProductDetails::ProductType type) {
  const auto entry = std::ranges::find(entries_, internalId, &ProductDetails::internalId);
  if (entry == entries_.end()) return Log::Error("StoreConfig has no entry ", internalId);
  entry->sku = sku;
  entry->productType = type;
  // Starting again from the full list lets an entry that was off sale return to its old place once
  // it gets a usable store id.
  prodDetails_ = entries_;
  std::erase_if(prodDetails_, IsOffSale);
}

// Null for an id that is unknown or off sale, without the error that GetProductBySku logs.
const ProductDetails* StoreConfig::GetProductByInternalId(std::string_view internalId) const {
  const auto found = std::ranges::find(prodDetails_, internalId, &ProductDetails::internalId);
  return found == prodDetails_.end() ? nullptr : &*found;
}

const ProductDetails* StoreConfig::GetProductBySku(std::string_view sku) const {
  // The comparison minds case, except that "removeAds1" is also accepted for the product whose
  // store id is "removeads1".
  for (const ProductDetails& product : prodDetails_)
    if (product.sku == sku || (product.sku == "removeads1" && sku == "removeAds1")) return &product;
  Log::Error("StoreConfig No Internal Id for SKU:", sku);
  return nullptr;
}

std::optional<std::string> StoreConfig::GetSku(std::string_view internalId) const {
  const ProductDetails* const product = GetProductByInternalId(internalId);
  return product ? std::optional(product->sku) : std::nullopt;
}

std::optional<std::string> StoreConfig::GetId(std::string_view sku) const {
  const ProductDetails* const product = GetProductBySku(sku);
  return product ? std::optional(product->internalId) : std::nullopt;
}

std::vector<std::string> StoreConfig::GetSkus() const {
  std::vector<std::string> skus;
  for (const ProductDetails& product : prodDetails_) skus.push_back(product.sku);
  return skus;
}

// Same list and order as GetSkus, so equal positions mean the same product unless SetProduct runs
// in between.
std::vector<std::string> StoreConfig::GetIds() const {
  std::vector<std::string> ids;
  for (const ProductDetails& product : prodDetails_) ids.push_back(product.internalId);
  return ids;
}

// With the table unchanged, SUBS gives just the two tickets.
std::vector<std::string> StoreConfig::GetSkusBy(ProductDetails::Category category) const {
  std::vector<std::string> skus;
  for (const ProductDetails& product : prodDetails_)
    if (product.isCategory(category)) skus.push_back(product.sku);
  return skus;
}
