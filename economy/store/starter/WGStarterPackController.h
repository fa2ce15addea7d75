#pragma once
// The starter pack: coins at half price, once, for a player who has never bought anything. It is
// offered at one level, for a time that begins when the player first meets it: by its window, in
// the lobby and in the store, and instead of the store to a player who is short of coins.

#include "app/KestrelSingleton.h"
#include "economy/purchases/Checkout.h"
#include "engine/data/DateTime.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <optional>

class WGStoreItem;

class WGStarterPackController : public KestrelSingleton<WGStarterPackController> {
 public:
  // To who lacks coins, see StoreVisit. False, and nothing shown, unless the pack is on.
  static bool OfferInsteadOfStore(const Action& back);

  static bool featureRelavent();
  static std::optional<PurchaseModel> GetStarterPack();  // none in a game that does not sell it
  static std::optional<PurchaseModel> Store_DetermineStarterPack();  // none unless it is on

  // ---- its time ----
  static void SetTimeShown();  // only the first call counts
  static bool starterPackTimerStarted();
  static DateTime starterPackEndedAt();  // now, before it has started
  static DateTime starterPackShownAt() { return starterPackEndedAt(); }  // Nothing calls this yet.
  static TimeSpan timeRemaining();  // all of it before it has started; below 0 afterwards
  static bool HasSeenExpiredStarterPack();
  static bool IsInStarterPackDelay();  // the sale ladder waits

  // ---- its window ----
  bool TryShowPopup();  // unasked: once, and only at its level
  void ShowPopup(TrackerPurchasePoints point, Action back = {});
  static void NotePrompted();
  TrackerPurchasePoints getAccessPoint() const { return _ap; }
  void setAccessPoint(TrackerPurchasePoints point) { _ap = point; }  // Nothing calls this yet.
  // Tells `asker` once how it ended; as a failure when the offer is over.
  void TryMakePurchase(Component* asker, Checkout::Then purchaseResult);

 private:
  void InitKestrelSingleton() override;
  void Store_OnRefreshDisplay();

  TrackerPurchasePoints _ap{};
  Ref<WGStoreItem> storeItemInstance;
};
