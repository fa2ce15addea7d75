/*
 * Adds a coin amount and a running countdown to a store item. UpdateUI fills both at once;
 * UpdateTimer then keeps the time current through FrameSkipper.
 */
#include "economy/store/starter/WGStarterPackStoreItem.h"

#include "app/timing/FrameSkipper.h"
#include "common/GenericStringExtentions.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "economy/store/starter/WGStarterPackPopup.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGStarterPackStoreItem, WGStoreItem) {
  REQUIRED(text_countdown_time);
  FIELDS(text_coins_amount);
}

void WGStarterPackStoreItem::OnCreated() {
  WGStoreItem::OnCreated();
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &WGStarterPackStoreItem::UpdateTimer};
}

void WGStarterPackStoreItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                                      IStoreUI* storeUI) {
  WGStoreItem::UpdateUI(pack, packIndex, totalPackItems, storeUI);
  // This label may be missing from a layout; the countdown is a required one.
  if (text_coins_amount) text_coins_amount->SetText(WGStarterPackPopup::CoinsText(pack));
  UpdateTimer();
}

void WGStarterPackStoreItem::UpdateTimer() {
  text_countdown_time->SetText(
      GenericStringExtentions::ToString(WGStarterPackController::timeRemaining()));
  // Tested at each update, so a store that stays open drops the item when the offer runs out.
  if (WGStarterPackController::HasSeenExpiredStarterPack()) object()->SetActive(false);
}
