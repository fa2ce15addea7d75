#include "economy/store/starter/WGStarterPackStoreItem.h"

#include "app/timing/FrameSkipper.h"
#include "common/GenericStringExtentions.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "economy/store/starter/WGStarterPackPopup.h"
#include "engine/ui/graphics/Label.h"

using This = WGStarterPackStoreItem;
static const auto described = Describe<This, WGStoreItem>("WGStarterPackStoreItem")
                                  .Required("text_countdown_time", &This::text_countdown_time)
                                  .Field("text_coins_amount", &This::text_coins_amount);

void This::OnCreated() {
  WGStoreItem::OnCreated();
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTimer};
}

void This::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                    IStoreUI* storeUI) {
  WGStoreItem::UpdateUI(pack, packIndex, totalPackItems, storeUI);
  if (text_coins_amount) text_coins_amount->SetText(WGStarterPackPopup::CoinsText(pack));
  UpdateTimer();
}

void This::UpdateTimer() {
  text_countdown_time->SetText(
      GenericStringExtentions::ToString(WGStarterPackController::timeRemaining()));
  if (WGStarterPackController::HasSeenExpiredStarterPack()) object()->SetActive(false);
}
