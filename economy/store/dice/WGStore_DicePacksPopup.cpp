/*
 * Sells dice packs, one card for each, with the window serving as the IStoreUI of its cards. A tap
 * goes through WGStoreController to Checkout; failures come back by callback, successes through
 * the event of completed purchases. The window therefore also celebrates fitting purchases that it
 * didn't start, such as a bundle. The celebration is a routine that reports itself to Checkout as
 * showing until the dice have been played.
 */
#include "economy/store/dice/WGStore_DicePacksPopup.h"

#include "app/support/CompanyDevices.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/dice/DiceHooks.h"
#include "engine/ui/controls/Button.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGStore_DicePacksPopup, Component) {
  REQUIRED(storeDicePackItemMoldkit, packParentXfm, closeButton, coinAnim, foodAnim, diceAnim);
  FIELDS(ltbPackDisplay);
}
DESCRIBE(WGStore_DicePackItem, WGStoreItem) {}

// ---- its items ----

void WGStore_DicePackItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                    IStoreUI* storeUI) {
  Take(pack, storeUI);
  // With the price from Take, this is all a dice card shows: no bonus, marks or loyalty points.
  ShowAmount(pack.DiceRolls());
  ShowPicture(packIndex, totalPackItems);
}

void WGStore_DicePackItem::HandleConnectionClick(bool connected) {
  if (MetaGame().supportsDiceRolls()) return WGStoreItem::HandleConnectionClick(connected);
  if (storeUIView) storeUIView->Close();  // the event is over
}

void WGStore_DicePacksPopup::OnStart() {
  closeButton->clicked.Add(this, &WGStore_DicePacksPopup::Close);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &WGStore_DicePacksPopup::OnPurchaseCompleted);
  foodAnim->Counter()->autoUpdate = diceAnim->Counter()->autoUpdate = false;
  RefreshPackItemDisplays();
  SetupLimitedTimeDiceBundle();
}

void WGStore_DicePacksPopup::RefreshPackItemDisplays() {
  // The list is fetched once and kept, except on company devices, where each refresh fetches it
  // again.
  if (packages.empty() || CompanyDevices::CompanyDevice())
    packages = WGStoreController::RetrieveDiceRollsPurchasePacks();
  if (packItems.empty()) CreatePackItems();
  // The cards are made once, while the list may be fetched anew, so the shorter of the two bounds
  // the loop. With 5 cards and 6 packs, 5 are filled, and 5 is also the total by which they choose
  // their pictures.
  const size_t count = std::min(packItems.size(), packages.size());
  for (size_t i = 0; i < count; ++i)
    packItems[i]->UpdateUI(packages[i], static_cast<int>(i), static_cast<int>(count), this);
}

void WGStore_DicePacksPopup::CreatePackItems() {
  packItems.clear();
  // Keeps the order of the packs, since RefreshPackItemDisplays matches card and pack by index.
  for (int i = 0; i < static_cast<int>(packages.size()); ++i) MakeStoreItem(i, packParentXfm);
}

void WGStore_DicePacksPopup::MakeStoreItem(int index, SceneObject* parent) {
  SceneObject* const item = SceneObject::Copy(storeDicePackItemMoldkit, parent);
  item->SetName(Concat("PackItem_", packages.at(static_cast<size_t>(index)).DiceRolls()));
  packItems.push_back(item->Get<WGStore_DicePackItem>());
}

void WGStore_DicePacksPopup::SetupLimitedTimeDiceBundle() {
  // The hook both fills the place and answers whether the bundle is on sale; if not, the place is
  // hidden.
  if (ltbPackDisplay) ltbPackDisplay->SetActive(DiceHooks::Get().showDiceBundle(*ltbPackDisplay));
}

void WGStore_DicePacksPopup::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- buying ----

void WGStore_DicePacksPopup::PurchaseItemModel(const PurchaseModel& pack) {
  WGStoreController::Instance()->Purchase(pack, this, [this](const PurchaseResult& result) {
    // Success is left to OnPurchaseCompleted, which hears of this purchase as well.
    if (!result.bought()) DisplayPurchaseFail(result);
  });
}

void WGStore_DicePacksPopup::ShowConnectionRequired() {
  // Being offline is put as a purchase result, so that it takes the same way to a message as a
  // failed purchase.
  DisplayPurchaseFail({PurchaseResult::kOffline, {}});
}

void WGStore_DicePacksPopup::DisplayPurchaseFail(const PurchaseResult& result) {
  if (!result.needsMessage()) return;
  WGMessagePopup::TellIn(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(), result.title(),
                         result.message());
}

void WGStore_DicePacksPopup::OnPurchaseCompleted(const PurchaseModel& purchase) {
  // Dice alone are not enough: the id must also name dice or a bundle, or the purchase is passed
  // over here.
  const bool isSoldHere = Contains(purchase.id, "dice") || Contains(purchase.id, "bundle");
  // The routine takes its purchase by value, because it goes on after this reference may have
  // ended.
  if (purchase.DiceRolls() != 0 && isSoldHere) StartRoutine(DisplayPurchaseSuccess(purchase));
}

// Coins at once, then food, then dice; in a bundle each waits for the one before.
Routine WGStore_DicePacksPopup::DisplayPurchaseSuccess(PurchaseModel purchase) {
  constexpr float kStep = 0.9f;
  // A bundle with coins and food plays coins at once, food after about 1.8 seconds and dice after
  // 2.7; without food its dice come after 1.8. Outside a bundle the extra waits are 0, so the dice
  // come after about 0.9.
  const float inBundle = Contains(purchase.id, "bundle") ? kStep : 0;
  const bool coins = purchase.Credits() > 0, food = purchase.PetsFood() > 0;
  Checkout::SetShowing(this, true);
  PlaySound("Purchased");
  if (coins) coinAnim->PlayGain(purchase.Credits());
  co_await Seconds(kStep);
  if (food) {
    co_await Seconds(inBundle);
    foodAnim->PlayGain(purchase.PetsFood().Truncate(), {}, packParentXfm);
  }
  co_await Seconds(inBundle);
  // After dice alone the window closes, unless Checkout is busy with something else. With coins or
  // food it stays open.
  const Action shown(this, [this, staysOpen = coins || food] {
    Checkout::SetShowing(this, false);
    if (!staysOpen && !Checkout::busy()) Close();
  });
  diceAnim->PlayGain(purchase.DiceRolls().Truncate(), shown, packParentXfm);
}
