#pragma once
// The card of one pack in a store: what it holds, what it costs, and how good a deal it is. A tap
// finds out whether the device is online and hands the pack to its screen. This one shows coins;
// other kinds derive from it. A template may leave out any part.

#include "common/controls/MyButton.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/ui/Sprites.h"

#include <optional>
#include <string>
#include <vector>

class IStoreUI;
class PanelryNetworkedButton;

class WGStoreItem : public MyButton {
 public:
  Ref<Label> coinsAmount, bonusAmount, price;
  Ref<SceneObject> bonusGroup, mostPopular, bestValue, noAdsIcon;
  Ref<Image> coinsImg;
  bool setCoinNativeSize = true;
  std::vector<SpriteRef> coinLevelSprites;  // smallest first
  SpriteRef noAdsForeverSprite;
  Ref<PanelryNetworkedButton> networkedButton;  // none: that on this object
  SpriteRef altBuyButtonSprite;                 // for the two prices that should stand out
  Ref<Image> buyButtonBaseImage, buyButtonBaseImageOverlay;
  Ref<SceneObject> bonusRewardGroup;  // the loyalty points that it earns
  Ref<Label> bonusRewardText;

  // With its place among the items of its kind, by which it chooses its picture.
  virtual void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                        IStoreUI* storeUI);
  virtual void HandleConnectionClick(bool connected);
  std::string PackID() const { return purchasePack ? purchasePack->id : "unknown"; }
  static bool RemovesAds(const PurchaseModel& pack);

  void OnCreated() override;  // overrides call it first

 protected:
  // ---- what the kinds make their display of; Take comes first ----
  void Take(const PurchaseModel& pack, IStoreUI* storeUI);  // and shows its price
  void ShowAmount(const Decimal& amount);
  void ShowCoins(const Decimal& coins);
  void ShowBonus(const Decimal& fraction);  // nothing, unless above 0
  // How much more the pack gives for its price than one with that amount at that price.
  Decimal BonusOver(const Decimal& amount, const Decimal& usualAmount, float usualPrice) const;
  int BonusPlaces() const;
  void ShowLoyaltyPoints();
  void ShowPicture(int packIndex, int totalPackItems);
  void ShowMarks();
  void ShowStandingOut();  // the other buy button, at two prices
  // Of all no-ads packs one is offered, to those who still see ads. The others hide for good.
  void ShowNoAds();

  std::optional<PurchaseModel> purchasePack;
  IStoreUI* storeUIView = nullptr;  // the item is a part of it
};

class WGStoreItem_gems : public WGStoreItem {
 public:
  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
};

class WGStoreItem_pet : public WGStoreItem {
 public:
  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
};

class WGStoreItem_spins : public WGStoreItem {
 public:
  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
};
