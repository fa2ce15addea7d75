#pragma once
// The store screen: every pack of the game in titled categories, one purchase at a time, and
// counters into which the goods fly. It exists while the store is open. Offers and events put items
// of their own into it from its events; offers/FeaturedOfferManager.cpp shows how.

#include "app/KestrelSingleton.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/store/IStoreUI.h"
#include "engine/scene/World.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class CurrencyCollectAnimationInstantiator;
class GameStoreCategory;
class GridCoinCollectAnimationInstantiator;
class StatViewInstantiatior;
class WGStoreItem;

class GameStoreUI : public KestrelSingleton<GameStoreUI>, public IStoreUI {
 public:
  static inline Event<>& OnCreatePackItems = PerWorld();  // before the screen makes its own
  // After it has filled them, also the first time.
  static inline Event<>& OnRefreshDisplay = PerWorld();
  static inline Event<>& OnRewardAnimationsComplete = PerWorld();  // a purchase has been shown

  Ref<Button> button_back;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> gemAnimControl, goldCurrencyAnimControl,
      spinAnimControl, foodAnimControl, diceAnimControl;
  Ref<ScrollView> scroll_category_content;
  Ref<SceneObject> xfm_category_content;  // what it scrolls
  Ref<SceneObject> shield;                // keeps the second tap of a double one off the screen
  bool showsTitles = true;                // of the categories
  int hiddenCoinPacks = 0;                // so many of the dearest are not for sale here

  // ---- the list ----
  void RefreshPackItemDisplays() override;
  void CreatePackItems() override;
  void MakeStoreItem(int index, SceneObject* parent) override { MakeItem(coins_, index, parent); }
  // Nothing calls these yet.
  void MakeGemItem(int index, SceneObject* parent) { MakeItem(gems_, index, parent); }
  void MakePetsFoodItem(int index, SceneObject* parent) { MakeItem(food_, index, parent); }
  void MakeSpinItem(int index, SceneObject* parent) { MakeItem(spins_, index, parent); }

  // With an index of 0 or more it moves there; else a new one comes last.
  GameStoreCategory* GetOrCreateCategory(std::string_view categoryTitle, bool showTitle,
                                         int siblingIndex = -1);
  GameStoreCategory* CoinCategory();  // whatever this game calls it
  static std::string GemsTitle();
  static SceneObject* Moldkit_storePetFoodItem();
  int CoinPackItemsCount() const { return static_cast<int>(coins_.items.size()); }
  int GetStoreItemIndex(std::string_view packId) const;  // among the coins; else 0
  void ShowOrHidePackItem(std::string_view packId, bool show);
  void ScrollToCategory(std::string_view categoryName);  // empty: to where it last stood

  // ---- buying ----
  void PurchaseItemModel(const PurchaseModel& pack) override;
  void ShowConnectionRequired() override;
  void DisplayPurchaseSuccess(const PurchaseModel& purchase);
  void DisplayPurchaseFail(std::string_view title, std::string_view message);
  void AllowPurchases();
  void OnPurchaseNoAdsPackSuccess();

  void Close() override;
  static void ForceClose();  // also one that is on its way

  // ---- for the scene's own controls ----
  void ShowBalances();  // after a purchase whose goods don't fly here
  void UpdateCoins(const Decimal& amount);
  void SetVisible(bool visible);
  void AdjustFoodStatView();  // Nothing calls this yet.

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override;
  virtual void Arrive();
  void FillPackItems();

 private:
  // The packs of one currency, and their items in the same order.
  struct Kind {
    std::vector<PurchaseModel> (*retrieve)();
    Decimal (PurchaseModel::*amount)() const;
    std::string_view moldkit, namePrefix;
    std::vector<PurchaseModel> packages = {};
    std::vector<Ref<WGStoreItem>> items = {};
  };
  static Kind Coins(), Gems(), Food(), Spins();

  void MakeItem(Kind& kind, int index, SceneObject* parent);
  void Fill(GameStoreCategory* category, Kind& kind, bool withTickets = false);
  WGStoreItem* FindCoinItem(std::string_view packId) const;
  std::vector<StatViewInstantiatior*> Counters() const;
  void SetUpCounters();
  void KeepOpen();  // until the purchase has been shown
  void HandleBackButtonClose();
  Routine AnimatePurchase(CurrencyCollectAnimationInstantiator* animControl, Decimal amount,
                          Action actionOnComplete, float delay);
  void OnAnimFinished();
  float TopOfCoins() const;  // of the first pack that is there to stay
  void RefreshAndCloseUp();

  Kind coins_ = Coins(), gems_ = Gems(), food_ = Food(), spins_ = Spins();
  std::map<std::string, Ref<GameStoreCategory>, std::less<>> storeCategories;
  float lastScrollPosition = 1;  // 1: the top
  int counting_ = 0;             // the counters that a purchase still has to reach
  bool itemsCreated_ = false, didPurchase = false;
};
