/*
 * Takes a purchase from its start to the record that its goods were given. Purchase writes the
 * order to Prefs before it asks the bridge; reports come in through notify or notifySubscription,
 * and Tell passes them to the listeners. Those find the order by StartedPurchase and, once the
 * goods are given, call MarkGranted and then SaveGoods. underWay_ holds the one product asked for
 * and keeps a second purchase out until Tell clears it. What must survive a restart lies in Prefs
 * and Receipts, the rest only in memory.
 */
#include "economy/purchases/InAppPurchasesManager.h"

#include "app/App.h"
#include "app/due/Receipts.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/KVQDebug.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/bridge/GoogleIAPManager.h"
#include "economy/purchases/bridge/GooglePurchasesBridge.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackingComponent.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

namespace {

// Started purchases, by package id, that a later one or another save pushes out of
// PURCHASE_PREF_KEY.
constexpr std::string_view kSetAsideKey = "iap_set_aside";

// Who ordered here before the server had named him; kNotNamedYet until it has. Where that is not
// known, an order without a name is for whoever plays here.
constexpr std::string_view kNamelessKey = "iap_nameless", kNotNamedYet = " ";

// Whose orders are for this player, too, as the server says.
constexpr std::string_view kBuyersKey = "iap_buyers";

std::unique_ptr<InAppPurchasesManager>& instance = PerWorld();

// Gives no warning, unlike DeserializeCurrentPurchaseFromPrefs, for callers to whom a missing
// order is nothing unusual.
std::optional<PurchaseModel> StoredPurchase() {
  return PurchaseModel::Deserialize(Prefs::GetString(InAppPurchasesManager::PURCHASE_PREF_KEY));
}

}  // namespace

InAppPurchasesManager::InAppPurchasesManager()
    : purchasesBridge_(std::make_unique<GooglePurchasesBridge>(*this)) {}

InAppPurchasesManager::~InAppPurchasesManager() = default;

InAppPurchasesManager* InAppPurchasesManager::Instance() {
  if (!instance) instance = std::make_unique<InAppPurchasesManager>();
  return instance.get();
}

bool InAppPurchasesManager::inPurchaseIntent() {
  // Tell clears underWay_ before the listeners run, so answering_ covers the time in which they
  // hear the outcome. Asking the pointer itself keeps this question from creating the manager.
  return instance && (!instance->underWay_.empty() || instance->answering_);
}

// ---- billing ----

void InAppPurchasesManager::Init(std::string_view key) {
  // The flag is raised by SetInitialized, not here; until then Purchase refuses.
  if (initialized_) return;
  purchasesBridge_->init(key);
  KVQ::Billing::GoogleIAPManager::events().queryInventorySucceededEvent.AddOnce(
      this, &InAppPurchasesManager::HandleGooglequeryInventorySucceededEvent);
}

void InAppPurchasesManager::SetLogging(bool logging) {
  logging_ = logging;
  purchasesBridge_->setLogging(logging);
}

void InAppPurchasesManager::Log(std::string_view message) const {
  if (logging_) Log::Info(message);
}

void InAppPurchasesManager::QueryInventory(const Skus& prodSkus, const Skus& subSkus) {
  purchasesBridge_->queryInventory(prodSkus, subSkus);
}

void InAppPurchasesManager::QueryHistory() {
  purchasesBridge_->queryHistory();
}

void InAppPurchasesManager::SetPurchaseables(const Skus& packs) {
  purchasesBridge_->setPurchasePackages(packs);
}

void InAppPurchasesManager::RestorePreviousPurchases() {
  Log::Error("InAppUrchasesManager: RestorePreviousPurchases");
  purchasesBridge_->RestorePreviousTransactions();
}

void InAppPurchasesManager::HandleGooglequeryInventorySucceededEvent(
    const std::vector<KVQ::Billing::GoogleSkuInfo>& skus) {
  std::map<std::string, std::string> prices;
  for (const KVQ::Billing::GoogleSkuInfo& product : skus) {
    KVQDebug::Log(Concat("sku: ", product.sku, " - ", product.price));
    // The store speaks of skus, the catalogue of package ids. A product that StoreConfig does not
    // know is left out.
    if (const auto id = StoreConfig::Current().GetId(product.sku)) prices[*id] = product.price;
  }
  PackagesManager::UpdateCreditsFromStore(prices);
}

bool InAppPurchasesManager::Purchase(const PurchaseModel& purchase) {
  KVQDebug::Log("InAppPurchasesManger.Purchase :: " + purchase.ToShortString(), "#96CF13");
  // Refused without notify: Tell takes any failure for the answer to the purchase under way, and
  // would end that one.
  if (!underWay_.empty()) return false;
  if (!initialized_) {
    // underWay_ is still empty here, so the error listeners hear this with IsAnswering() false.
    notify(false, NativePurchase(NativePurchaseErrorCode::Not_Initialized, ""));
    Log::Error("InAppPurchasesManager not initialized, purchase failed.");
    return false;
  }
  // Before the key is overwritten below: the earlier order may still be paid, and StartedPurchase
  // must then find it.
  SetAsideStoredPurchase();
  if (Buyer().empty()) Prefs::SetString(kNamelessKey, kNotNamedYet);
  // Set before the bridge is asked, so that even a report made during that call would count as the
  // answer.
  underWay_ = purchase.Sku;
  currentPurchase_ = purchase.PendingCopy();
  Prefs::SetString(PURCHASE_PREF_KEY, currentPurchase_->ToCustomString());
  Settings::FlushNow();  // before any money moves
  if (purchase.isSubscription)
    purchasesBridge_->Subscribe(purchase.Sku);
  else
    purchasesBridge_->Purchase(purchase.Sku);
  return true;
}

// ---- what the store reports ----

static void AddOnce(Event<const NativePurchase&>& list, InAppPurchasesManager::Listener listener) {
  // Removed first, so that a listener which registers again is still told once.
  list.Remove(listener);
  list.Add(std::move(listener));
}

void InAppPurchasesManager::addPurchaseListener(Listener successCallback, Listener errorCallback) {
  AddOnce(successCallbacks_, std::move(successCallback));
  AddOnce(errorCallbacks_, std::move(errorCallback));
}

void InAppPurchasesManager::addSubscriptionListener(Listener subscriptionSuccessCallback,
                                                    Listener errorCallback) {
  AddOnce(subscriptionsSuccessCallbacks_, std::move(subscriptionSuccessCallback));
  AddOnce(subscriptionsErrorCallbacks_, std::move(errorCallback));
}

void InAppPurchasesManager::RemovePurchaseListeners(const Listener& successCallback,
                                                    const Listener& errorCallback) {
  successCallbacks_.Remove(successCallback);
  subscriptionsSuccessCallbacks_.Remove(successCallback);
  errorCallbacks_.Remove(errorCallback);
  subscriptionsErrorCallbacks_.Remove(errorCallback);
}

void InAppPurchasesManager::notify(bool success, const NativePurchase& purchaseInfo) {
  Tell(success ? successCallbacks_ : errorCallbacks_, success, purchaseInfo);
}

void InAppPurchasesManager::notifySubscription(bool success, const NativePurchase& purchaseInfo) {
  Tell(success ? subscriptionsSuccessCallbacks_ : subscriptionsErrorCallbacks_, success,
       purchaseInfo);
}

// An old purchase may be reported while the player looks at the store's screen for a new one.
void InAppPurchasesManager::Tell(Event<const NativePurchase&>& listeners, bool success,
                                 const NativePurchase& info) {
  // Any failure ends the purchase under way, whatever sku it names. A success does so only if it
  // is for that sku and its token has no receipt yet; another one still reaches the listeners, but
  // with answering_ false and underWay_ kept.
  answering_ =
      !underWay_.empty() && (!success || (info.sku == underWay_ && !IsGranted(info.token)));
  // Cleared before the listeners are told, so that one of them can start the next purchase at
  // once; Purchase would refuse it otherwise.
  if (answering_) underWay_.clear();
  listeners(info);
  answering_ = false;

  // A store whose screen did not pause the game leaves the reason behind for the next pause.
  using Intent = TrackingComponent::AppPauseIntent;
  // Looked at after the listeners: if one of them has begun another purchase, underWay_ is filled
  // again and the intent stays.
  if (underWay_.empty() && TrackingComponent::CurrentIntent() == Intent::Transaction)
    TrackingComponent::SetCurrentIntent(Intent::None);
}

// ---- whose they are ----

std::string InAppPurchasesManager::Buyer() {
  return Trim(App::Player()->id);
}

void InAppPurchasesManager::HearOfBuyers(const Json& names) {
  // The same list again ends here, so the store is asked for its history only when the names have
  // changed.
  if (!names.IsArray() || names == Prefs::GetJson(kBuyersKey)) return;
  const Deeds::TimePasses noDeed;
  // Saved before the query, as IsForThisPlayer reads the list from Prefs when the reports arrive.
  Prefs::SetJson(kBuyersKey, names);
  QueryHistory();
}

void InAppPurchasesManager::NoteName() {
  // Only the marker is replaced. Once the first name stands there, a player who is named later
  // does not take over the nameless orders.
  if (!Buyer().empty() && Prefs::GetString(kNamelessKey) == kNotNamedYet)
    Prefs::SetString(kNamelessKey, Buyer());
}

bool InAppPurchasesManager::IsForThisPlayer(const NativePurchase& purchase) {
  // An order with a name is judged by it, one without by the name that NoteName kept. Trimming
  // turns the marker " " into nothing, so before anybody is named such an order passes for whoever
  // plays.
  const std::string player =
      purchase.player.empty() ? Trim(Prefs::GetString(kNamelessKey)) : purchase.player;
  return player.empty() || player == Buyer() ||
         std::ranges::count(Prefs::GetJson(kBuyersKey), Json(player)) > 0;
}

bool InAppPurchasesManager::WaitsForAnother(std::string_view sku) const {
  return purchasesBridge_->HoldsAnothers(sku);
}

// ---- purchases that were started ----

std::optional<PurchaseModel> InAppPurchasesManager::DeserializeCurrentPurchaseFromPrefs() const {
  auto purchase = StoredPurchase();
  if (!purchase)
    Log::Warning("InAppPurchasesManager: failed to deserialize '",
                 Prefs::GetString(PURCHASE_PREF_KEY), "'");
  return purchase;
}

void InAppPurchasesManager::ClearPurchaseFromPrefs() {
  // Both copies must go: StartedPurchase looks at the one in memory first and would still find the
  // order. Those set aside stay.
  currentPurchase_.reset();
  Prefs::SetString(PURCHASE_PREF_KEY, "");
}

void InAppPurchasesManager::SetAsideStoredPurchase() {
  // Kept by package id, so a later order of the same package replaces the earlier one.
  if (const auto stored = StoredPurchase())
    Prefs::SetJson(kSetAsideKey, Prefs::GetJson(kSetAsideKey).Set(stored->id, stored->Encode()));
}

std::optional<PurchaseModel> InAppPurchasesManager::StartedPurchase(
    std::string_view packageId) const {
  // Looks in memory, then in Prefs, and last among those set aside. If A was started and then B, a
  // late report for A finds B here, does not match, and gets A from kSetAsideKey, where Purchase
  // had put it.
  const auto last = currentPurchase_ ? currentPurchase_ : DeserializeCurrentPurchaseFromPrefs();
  if (last && last->id == packageId) {
    if (!currentPurchase_)
      KVQDebug::Log(
          "PurchasesHandler.OnPurchaseComplete :: recoveryPurchase = true but doing nothing with "
          "this info",
          "#AEF90E");
    return last;
  }
  if (last)
    KVQDebug::Log(Concat("PurchasesHandler.OnPurchaseComplete :: currentPurchase.InternalId (",
                         last->id, ") != packagePurchased (", packageId, ")"),
                  "#E77155");
  else
    KVQDebug::Log(
        Concat("PurchasesHandler.OnPurchasecoplete :: attempt to recover unresolved purchase ",
               packageId, " failed - couldn't deserialize the last saved purchase."),
        "#FFFF00");
  return PurchaseModel::From(Prefs::GetJson(kSetAsideKey)[packageId]);
}

// ---- purchases that were given ----

void InAppPurchasesManager::MarkGranted(const NativePurchase& purchase, const Json& goods) {
  Receipts::Add(purchase.token, goods);
  const std::string id = StoreConfig::Current().GetId(purchase.sku).value_or("");
  if (Json setAside = Prefs::GetJson(kSetAsideKey); setAside.Remove(id))
    Prefs::SetJson(kSetAsideKey, setAside);
  // Only this package's order is forgotten: a late A must not wipe out a B that was started since.
  // If no order can be read, the key is cleared anyway.
  const auto last = currentPurchase_ ? currentPurchase_ : StoredPurchase();
  if (!last || last->id == id) ClearPurchaseFromPrefs();
}

void InAppPurchasesManager::SaveGoods(bool isNew) {
  // Counted only for what is new here. The state is saved before the server is asked for, so the
  // request follows the goods.
  if (isNew) Deeds::Count();
  App::Player()->SaveState();
  ServerHandler::Instance()->RequestDataFlush();
}

bool InAppPurchasesManager::IsGranted(std::string_view token) const {
  return Receipts::Has(token);
}

// Whom no server knows, he has only this device.
bool InAppPurchasesManager::MayBeForgotten(std::string_view token) const {
  // With a server, a receipt here is not enough: the token must also have left UnknownToServer. A
  // player who is alone would wait for that in vain, so for him the receipt decides.
  const bool isAlone = !ServerHandler::AllowServerConnection() ||
                       App::Player()->uuid == DeviceIdPlugin::UNIDENTIFIABLE_ANDROID_DEVICE;
  return IsGranted(token) && (isAlone || !Receipts::UnknownToServer().Has(token));
}

bool InAppPurchasesManager::CanBuyAgain(std::string_view sku) const {
  // Checkout asks this every half second before it goes to the store, and requests a flush each
  // time, for up to ten seconds.
  return !purchasesBridge_->HoldsGiven(sku);
}

void InAppPurchasesManager::AddTracked(const std::string& token) {
  if (!IsTracked(token)) tracked_.push_back(token);
  Json last = Json::EmptyArray();
  // Starts at the last MAX_SAVED_TOKENS: of 35 tokens it saves those from index 5 on. The min
  // keeps the unsigned difference from wrapping, so 3 tokens start at 0.
  for (size_t i = tracked_.size() - std::min(tracked_.size(), MAX_SAVED_TOKENS);
       i < tracked_.size(); ++i)
    last.Add(tracked_[i]);
  Prefs::SetJson(ANDROID_PROCESSED_TOKENS, Json().Set("tracked", last));
}

bool InAppPurchasesManager::IsTracked(std::string_view token) const {
  // Searches the whole list in memory, with the tokens that no longer fit into the saved one.
  return std::ranges::find(tracked_, token) != tracked_.end();
}
