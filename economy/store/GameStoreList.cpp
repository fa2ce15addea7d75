// The store screen's list: which categories and items a game has, and where it is scrolled to.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/store/GameStoreCategory.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreItem.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/ScrollView.h"

#include <algorithm>

// On the shelf "Store".
static constexpr std::string_view Moldkit_PackItem = "WGStoreItem";
static constexpr std::string_view Moldkit_PackFoodItem = "WGPetFoodStoreItem";
static constexpr std::string_view Moldkit_PackGemItem = "WGStoreItem_gems";
static constexpr std::string_view Moldkit_PackSpinItem = "WGStoreItem_spins";
static constexpr std::string_view Moldkit_goldenTicketItem = "WGStoreGoldenTicket";
static constexpr std::string_view Moldkit_silverTicketItem = "WGStoreSilverTicket";
static constexpr std::string_view Moldkit_BonusRewardHeader = "WGBonusRewardsStoreDisplay";
static constexpr std::string_view Moldkit_StoreCategory = "GameStoreCategory";

// A kind pairs the function that fetches the packs with the getter for their amount, so Fill and
// MakeItem serve every currency with the same code. Its packages and items stay empty until Fill
// runs.
GameStoreUI::Kind GameStoreUI::Coins() {
  return {WGStoreController::RetrievePurchasePacks, &PurchaseModel::Credits, Moldkit_PackItem,
          "PackItem_"};
}
GameStoreUI::Kind GameStoreUI::Gems() {
  return {WGStoreController::RetrieveGemPurchasePacks, &PurchaseModel::Gems, Moldkit_PackGemItem,
          "GemPackItem_"};
}
GameStoreUI::Kind GameStoreUI::Food() {
  return {WGStoreController::RetrievePetsFoodPurchasePacks, &PurchaseModel::PetsFood,
          Moldkit_PackFoodItem, "PackItem_"};
}
GameStoreUI::Kind GameStoreUI::Spins() {
  return {WGStoreController::RetrieveSpinPurchasePacks, &PurchaseModel::Spins, Moldkit_PackSpinItem,
          "SpinPackItem_"};
}

// Returns null when the template cannot be loaded; MakeItem relies on this to leave a gap instead
// of an item.
static SceneObject* Place(std::string_view moldkit, SceneObject* parent) {
  const SceneObject* const original = MoldkitLoader::LoadMoldkit("Store", moldkit);
  return original ? SceneObject::Copy(original, parent) : nullptr;
}

SceneObject* GameStoreUI::Moldkit_storePetFoodItem() {
  return MoldkitLoader::LoadMoldkit("Store", Moldkit_PackFoodItem);
}

// ---- categories ----

std::string GameStoreUI::GemsTitle() {
  return Localization::Localize("gems_upper", "GEMS");
}

GameStoreCategory* GameStoreUI::CoinCategory() {
  return GetOrCreateCategory(MetaGame().GetCoinStoreBannerText(), showsTitles);
}

GameStoreCategory* GameStoreUI::GetOrCreateCategory(std::string_view categoryTitle, bool showTitle,
                                                    int siblingIndex) {
  // The key is the raw title, not the formatted text on the label. ScrollToCategory looks up the
  // same key, so both must be given the same text.
  Ref<GameStoreCategory>& category = storeCategories[std::string(categoryTitle)];
  // Setup runs only for a new category. A later call with the same title gets the existing one,
  // and its showTitle has no effect.
  if (!category) {
    category = Place(Moldkit_StoreCategory, xfm_category_content)->Get<GameStoreCategory>();
    category->object()->SetName(categoryTitle);
    category->Setup(categoryTitle, showTitle);
  }
  if (siblingIndex >= 0) category->object()->SetIndex(static_cast<size_t>(siblingIndex));
  return category;
}

// ---- items ----

void GameStoreUI::CreatePackItems() {
  // Set before the event, so that a listener which triggers a refresh does not make FillPackItems
  // start building the list a second time.
  itemsCreated_ = true;
  OnCreatePackItems();
  const MetaGameBehavior& game = MetaGame();
  if (game.supportsSpins()) Fill(GetOrCreateCategory("SPINS", showsTitles), spins_);
  // Index 0 lifts this section above the spins and above whatever the listeners added, although it
  // is made after them.
  if (WGBonusRewardsHandler::Running())
    GetOrCreateCategory("Bonus Rewards", false, 0)->AddFirst(Moldkit_BonusRewardHeader);
  // Tickets go into one section only: the gems if subscriptions grant gems, else the coins. If
  // they grant gems but gems are still locked, no tickets are placed.
  const bool tickets = game.canShowGoldenTicketStoreItem();
  Fill(CoinCategory(), coins_, tickets && !game.subscriptionGrantsGems());
  if (game.supportsPets())
    Fill(GetOrCreateCategory(Localization::Localize("food_upper", "FOOD"), showsTitles), food_);
  if (game.GemsUnlocked())
    Fill(GetOrCreateCategory(GemsTitle(), showsTitles), gems_,
         tickets && game.subscriptionGrantsGems());
}

// Those that the player does not hold. The silver one is never among the gems.
static void PlaceTickets(SceneObject* parent) {
  using enum SubScriptionType;
  auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return;
  if (MetaGame().supportsSilverTicketDisplay() && !MetaGame().subscriptionGrantsGems() &&
      tickets->isOffered(SILVER_TICKET))
    Place(Moldkit_silverTicketItem, parent);
  if (tickets->isOffered(GOLDEN_TICKET)) Place(Moldkit_goldenTicketItem, parent);
}

// Tickets stand behind the no-ads packs, with which a list begins.
void GameStoreUI::Fill(GameStoreCategory* category, Kind& kind, bool withTickets) {
  SceneObject* const parent = category->XfmPackageContents();
  kind.packages = kind.retrieve();
  kind.items.clear();
  // Signed on purpose: with 8 packs and 2 hidden, indices 0 to 5 are made, and with more hidden
  // than there are packs the count is negative and both loops do nothing.
  const int count =
      static_cast<int>(kind.packages.size()) - (&kind == &coins_ ? hiddenCoinPacks : 0);
  // Both loops share this index, so items are made in pack order and items[i] belongs to
  // packages[i]. For two no-ads packs and three others, the order on screen is 0, 1, tickets, 2,
  // 3, 4.
  int next = 0;
  while (next < count && WGStoreItem::RemovesAds(kind.packages[static_cast<size_t>(next)]))
    MakeItem(kind, next++, parent);
  if (withTickets) PlaceTickets(parent);
  while (next < count) MakeItem(kind, next++, parent);
}

// The index must lie within kind.packages, which Fill has to load first; at() throws otherwise.
void GameStoreUI::MakeItem(Kind& kind, int index, SceneObject* parent) {
  const PurchaseModel& pack = kind.packages.at(static_cast<size_t>(index));
  // A pack that removes ads uses a template of its own, for example "WGStoreItem_noAds" for coins.
  SceneObject* const item =
      Place(Concat(kind.moldkit, WGStoreItem::RemovesAds(pack) ? "_noAds" : ""), parent);
  // A failed load still takes a place in the list. Without the null, each later item would be
  // updated with its neighbour's pack.
  kind.items.push_back(item ? item->Get<WGStoreItem>() : nullptr);
  if (item) item->SetName(Concat(kind.namePrefix, (pack.*kind.amount)()));
}

void GameStoreUI::FillPackItems() {
  // Only the first call builds the list; later ones update the items that are there.
  if (!itemsCreated_) CreatePackItems();
  for (Kind* const kind : {&coins_, &food_, &gems_, &spins_}) {
    // The debug pages change the catalogue.
    if (CompanyDevices::CompanyDevice() && !kind->items.empty()) kind->packages = kind->retrieve();
    // The two lists can differ in length, through hidden coin packs or a changed catalogue. With 8
    // packages and 6 items, the first 6 are updated and the other packages get no item.
    const size_t count = std::min(kind->items.size(), kind->packages.size());
    for (size_t i = 0; i < count; ++i)
      if (WGStoreItem* const item = kind->items[i])
        item->UpdateUI(kind->packages[i], static_cast<int>(i), static_cast<int>(count), this);
  }
}

// The scroll comes last because updating items, hiding one and the listeners' additions can all
// change the layout it measures.
void GameStoreUI::RefreshPackItemDisplays() {
  FillPackItems();
  // Shown only while the total is below the limit; a total equal to it already hides the pack.
  // Nothing happens if no coin item has this id.
  ShowOrHidePackItem("id_credits1",
                     App::Player()->total_purchased < App::getGameEcon()->lifetime099SpendLimit);
  OnRefreshDisplay();
  ScrollToCategory(GameStoreManager::StoreCategoryFocus);
}

WGStoreItem* GameStoreUI::FindCoinItem(std::string_view packId) const {
  for (WGStoreItem* const item : coins_.items)
    if (item && item->PackID() == packId) return item;
  return nullptr;
}

// A result of 0 means either the first item or no match, so callers cannot tell the two apart.
int GameStoreUI::GetStoreItemIndex(std::string_view packId) const {
  WGStoreItem* const item = FindCoinItem(packId);
  if (!item) return 0;
  return static_cast<int>(std::find(coins_.items.begin(), coins_.items.end(), item) -
                          coins_.items.begin());
}

// Skips missing items and packs that remove ads, so RefreshAndCloseUp measures an item that
// remains after such a purchase. Gives 0 if there is none.
float GameStoreUI::TopOfCoins() const {
  for (size_t i = 0; i < std::min(coins_.items.size(), coins_.packages.size()); ++i)
    if (coins_.items[i] && !WGStoreItem::RemovesAds(coins_.packages[i]))
      return coins_.items[i]->object()->worldRect().top();
  return 0;
}

void GameStoreUI::ShowOrHidePackItem(std::string_view packId, bool show) {
  if (WGStoreItem* const item = FindCoinItem(packId)) item->object()->SetActive(show);
}

void GameStoreUI::ScrollToCategory(std::string_view categoryName) {
  // Positions are read below, so pending layout changes have to be applied first.
  Layout::Now(object());
  ScrollView& view = *scroll_category_content;
  if (categoryName.empty()) return view.SetPosition({0, lastScrollPosition});
  // A lookup with find leaves the map alone on a miss, where operator[] would add an empty entry.
  const auto found = storeCategories.find(categoryName);
  if (found == storeCategories.end() || !found->second)
    return Log::Error("Store could not scroll to ", categoryName, " : ", categoryName,
                      " is not a category key.");
  // Height is measured upwards, so a section further down gives a larger distance: a content top
  // at 900 and a section top at 300 give 600.
  const float below =
      xfm_category_content->worldRect().top() - found->second->object()->worldRect().top();
  view.SetOffset({0, below});
  // Kept so that a later refresh with an empty focus returns to this section.
  lastScrollPosition = view.position().y;
}
