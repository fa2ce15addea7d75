#include "economy/store/dice/WGStore_DicePacksPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/StoreMessages.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/dice/DiceHooks.h"
#include "engine/ui/controls/Button.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = WGStore_DicePacksPopup;
static const auto described =
    Describe<This, Component>("WGStore_DicePacksPopup")
        .Required("storeDicePackItemMoldkit", &This::storeDicePackItemMoldkit)
        .Required("packParentXfm", &This::packParentXfm)
        .Field("ltbPackDisplay", &This::ltbPackDisplay)
        .Required("closeButton", &This::closeButton)
        .Required("coinAnim", &This::coinAnim)
        .Required("foodAnim", &This::foodAnim)
        .Required("diceAnim", &This::diceAnim);
static const auto describedItem =
    Describe<WGStore_DicePackItem, WGStoreItem>("WGStore_DicePackItem");

// ---- its items ----

void WGStore_DicePackItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                    IStoreUI* storeUI) {
  Take(pack, storeUI);
  ShowAmount(pack.DiceRolls());
  ShowPicture(packIndex, totalPackItems);
}

void WGStore_DicePackItem::HandleConnectionClick(bool connected) {
  if (MetaGame().supportsDiceRolls()) return WGStoreItem::HandleConnectionClick(connected);
  if (storeUIView) storeUIView->Close();  // the event is over
}

void This::OnStart() {
  closeButton->clicked.Add(this, &This::Close);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &This::OnPurchaseCompleted);
  PurchasesHandler::OnPurchaseFailure.Add(this, &This::OnPurchaseFailure);
  PurchasesHandler::OnPurchasePending.Add(this, &This::OnPurchasePending);
  foodAnim->Counter()->autoUpdate = diceAnim->Counter()->autoUpdate = false;
  RefreshPackItemDisplays();
  SetupLimitedTimeDiceBundle();
}

void This::RefreshPackItemDisplays() {
  if (packages.empty() || CompanyDevices::CompanyDevice())
    packages = WGStoreController::RetrieveDiceRollsPurchasePacks();
  if (packItems.empty()) CreatePackItems();
  const size_t count = std::min(packItems.size(), packages.size());
  for (size_t i = 0; i < count; ++i)
    packItems[i]->UpdateUI(packages[i], static_cast<int>(i), static_cast<int>(count), this);
}

void This::CreatePackItems() {
  packItems.clear();
  for (int i = 0; i < static_cast<int>(packages.size()); ++i) MakeStoreItem(i, packParentXfm);
}

void This::MakeStoreItem(int index, SceneObject* parent) {
  SceneObject* const item = SceneObject::Copy(storeDicePackItemMoldkit, parent);
  item->SetName(Concat("PackItem_", packages.at(static_cast<size_t>(index)).DiceRolls()));
  packItems.push_back(item->Get<WGStore_DicePackItem>());
}

void This::SetupLimitedTimeDiceBundle() {
  if (ltbPackDisplay) ltbPackDisplay->SetActive(DiceHooks::Get().showDiceBundle(*ltbPackDisplay));
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- buying ----

void This::PurchaseItemModel(const PurchaseModel& pack) {
  if (std::exchange(buying_, true)) return;
  if (!WGStoreController::Instance()->Purchase(pack)) ShowConnectionRequired();
}

void This::ShowConnectionRequired() {
  DisplayPurchaseFail({PurchaseResult::kOffline, {}});
}

void This::DisplayPurchaseFail(const PurchaseResult& result) {
  buying_ = false;
  SetupStoreMessage(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(), result.title(),
                    result.message());
}

static bool IsSoldHere(const PurchaseModel& purchase) {
  return Contains(purchase.id, "dice") || Contains(purchase.id, "bundle");
}

void This::OnPurchaseFailure(const PurchaseModel& purchase) {
  if (IsSoldHere(purchase)) DisplayPurchaseFail({PurchaseResult::kFailed, {}});
}

void This::OnPurchasePending(const PurchaseModel& purchase) {
  if (IsSoldHere(purchase)) DisplayPurchaseFail({PurchaseResult::kPending, {}});
}

void This::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (purchase.DiceRolls() != 0 && IsSoldHere(purchase))
    StartRoutine(DisplayPurchaseSuccess(purchase));
}

// Coins at once, then food, then dice; in a bundle each waits for the one before.
Routine This::DisplayPurchaseSuccess(PurchaseModel purchase) {
  constexpr float kStep = 0.9f;
  const float inBundle = Contains(purchase.id, "bundle") ? kStep : 0;
  const bool coins = purchase.Credits() > 0, food = purchase.PetsFood() > 0;
  PlayStoreSound("Purchased");
  if (coins) {
    const Decimal balance = App::Player()->credits();
    coinAnim->Play(balance - purchase.Credits(), balance);
  }
  co_await Seconds(kStep);
  if (food) {
    co_await Seconds(inBundle);
    foodAnim->PlayGain(purchase.PetsFood().Truncate(), {}, packParentXfm);
  }
  co_await Seconds(inBundle);
  const bool staysOpen = coins || food;
  diceAnim->PlayGain(purchase.DiceRolls().Truncate(),
                     staysOpen ? Action() : Action(this, &This::Close), packParentXfm);
  if (staysOpen) buying_ = false;
}
