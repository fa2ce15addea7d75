#pragma once
// Turns what the store reports into goods: finds the purchase that was started, or makes it anew,
// gives, counts, tracks and saves it, and tells the features. Tickets have a handler of their own.
//
// The hooks are heard by whoever is there at that moment. What must never be missed belongs into a
// PurchaseClaim, and a screen that waits for its own purchase uses Checkout.

#include "app/support/DefaultHandler.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/purchases/bridge/NativePurchase.h"
#include "engine/data/DateTime.h"

#include <map>

struct Notification;

class PurchasesHandler : public DefaultHandler<PurchasesHandler> {
 public:
  static Event<PurchaseModel&>& OnProcessPurchase;          // before the grant; may change it
  static Event<const PurchaseModel&>& OnPurchaseCompleted;  // after all else
  static Event<const PurchaseModel&>& OnPurchaseFailure;
  static Event<const PurchaseModel&>& OnPurchasePending;  // neither, for now; may complete later

  void OnPurchaseComplete(const NativePurchase& purchaseInfo);
  void OnPurchaseFailed(const NativePurchase& purchase);

  static void RewardPlayerPurchase(const PurchaseModel& purchase);  // all its amounts
  static bool DeterminePackageType(std::string_view packageId);     // false for a ticket
  static void RegisterPurchase(const PurchaseModel& purchase);
  // The part of the player's statistics that tickets share.
  static void CountPurchase(const PurchaseModel& purchase, DateTime now);
  // Fills in the rewards and prices of the catalogue.
  static void PurchasedCredits(PurchaseModel& currentPurchase);

  void AwaitWhatCameAlong();  // from another save (see Receipts), if anything has

  void AwakeLogic() override;
  void OnServerResponded(Notification& notification);

 private:
  void AwaitName();
  void Restore(const NativePurchase& purchaseInfo, const std::string& id);
  void Grant(PurchaseModel purchase, const NativePurchase& purchaseInfo, bool isNew = true);
  void GiveWhatCameAlong();
  void TellPending(const std::string& id);
  void RetryWaiting();

  // Paid, but nobody could take the goods yet; by package id.
  std::map<std::string, std::optional<PurchaseModel>> waiting_;
};
