// What a publisher enters at an app store by hand, for the store of a desktop: each product of the
// running game with the price that the catalogue expects.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "platform/billing/DesktopStore.h"

namespace {

// Where the id says nothing to a player.
constexpr std::pair<std::string_view, std::string_view> kTitles[] = {
    {PackagesManager::REMOVEADS, "No ads"},
    {"larder_lux_ooc", "Coins"},
    {"larder_lux_oos", "Spins"},
    {"waterfall", "Coin sale"},
    {"quizline_bundle", "Bundle"},
    {"quizline_progressive", "Prize boxes"},
    {"keyPack", "Keys"},
    {"piggybank_raid", "Piggy bank"},
    {"pets_food", "Pet food"},
    {"dice_roll", "Dice rolls"},
};

// "id_piggy_bank_tier2" is "Piggy bank", "id_credits3" is "Coins".
std::string TitleOf(const ProductDetails& product) {
  // This searches the catalogue's internal id and not the sku. The first entry whose part occurs
  // in the id wins, so the order of kTitles decides when an id contains several parts.
  for (const auto& [part, written] : kTitles)
    if (Contains(product.internalId, part)) return std::string(written);
  std::string title;
  for (std::string word : Split(Replace(product.sku, "credits", "coins"), "_")) {
    // Cuts the digits at the end: "coins3" becomes "coins", and "tier2" becomes "tier", which the
    // next line drops. In a word of digits only, nothing is found, npos + 1 wraps to 0 and the
    // whole word is erased.
    word.erase(word.find_last_not_of("0123456789") + 1);
    if (word.empty() || word == "tier" || word == "lapse" || word == "nonbuyer") continue;
    title += title.empty() ? ToUpper(word.substr(0, 1)) + word.substr(1) : " " + word;
  }
  return title;
}

std::optional<DesktopStore::Listing> ListingOf(std::string_view sku) {
  const ProductDetails* const product = StoreConfig::Current().GetProductBySku(sku);
  auto package = product ? PackagesManager::GetPackageById(product->internalId) : std::nullopt;
  if (!package) return std::nullopt;

  const ApplicationConfig& app = *App::Configuration()->appConfig;
  DesktopStore::Listing listing{.title = TitleOf(*product),
                                .game = app.gameName,
                                .packageName = app.Free_Android.packageName};
  // For a ticket the package is looked up again by its type, so the price below comes from the
  // special package and not from the one found by internal id.
  if (const auto ticket = SubscriptionHandler::TicketOf(sku)) {
    package = PackagesManager::GetPackageBySubscriptionID(PackagesManager::SPECIAL, *ticket);
    const SubscriptionHandler& tickets = *SubscriptionHandler::Instance();
    listing.trialDays = ticket == SubScriptionType::GOLDEN_TICKET ? tickets.freeTrialDaysGolden()
                                                                  : tickets.freeTrialDaysSilver();
  }
  // The listing counts in cents, so a price of 4.99 becomes 499. Rounding comes first so that the
  // conversion to int has no fraction left to deal with.
  listing.cents = (package->getData()[PackagesManager::PRICE].Decimal() * 100).Round().ToInt();
  return listing;
}

// Hands over the function itself, so the catalogue is read when the store asks about a sku.
const Step list(kAllGames, App::Modules(), 9, [](App&) { DesktopStore::Stock(&ListingOf); });

}  // namespace
