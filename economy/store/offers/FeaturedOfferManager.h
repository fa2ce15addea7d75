#pragma once
// Puts one coin pack with extra coins at the head of the store, for a player who has bought before:
// the next dearer one for who keeps paying the same, else the one nearest to the most they usually
// pay. It is chosen afresh each time; after it was bought there is none for some days.

#include "app/KestrelSingleton.h"
#include "economy/store/WGStoreItem.h"
#include "engine/data/DateTime.h"

class FeaturedOfferStoreItem : public WGStoreItem {
 public:
  Ref<Label> text_percent_discount;

  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
};

class FeaturedOfferManager : public KestrelSingleton<FeaturedOfferManager> {
 public:
  // ---- the knobs of "cs.fo" ----
  static int &MinimumPurchases, &PostPurchaseDelayDays;
  // By which the last price may differ from the average, and be "the same".
  static int& PurchasePercent;
  static int& BonusCoinsPercent;  // of the pack's coins

  std::string debugLog = "<b>~Featured Offer Log Begin~</b>\n";

  std::optional<PurchaseModel> DetermineFeaturedOfferPack();
  // Of packs whose prices rise; at least one. A tie goes to the cheaper.
  static PurchaseModel GetPackageNearestToPrice(float priceToCompare,
                                                const std::vector<PurchaseModel>& availablePacks);
  static DateTime LastOfferPurchaseTime();  // the earliest, for who never bought one
  static void SetLastOfferPurchaseTime(DateTime time);

  void LogDebug(std::string_view text, std::string_view color);
  const std::string& GetDebugLog() const { return debugLog; }

 private:
  void InitKestrelSingleton() override;
  PurchaseModel Choose(const std::vector<PurchaseModel>& candidates, float average, float last);
  void OnCreatePackItems();
  void OnRefreshDisplay();
  void OnPurchaseCompleted(const PurchaseModel& purchased);
  void PlaceItem();

  Ref<FeaturedOfferStoreItem> storeItemInstance;
};
