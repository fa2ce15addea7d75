#pragma once
// What is offered to a player who has run out: one pack of spins, three of them for those who have
// played for high stakes, or coins to build with. The purchase gives the goods; these only show it.

#include "economy/purchases/PurchaseModel.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string_view>
#include <vector>

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
struct PurchaseResult;

namespace Larderlux {

// It gives way to the message that tells why nothing was bought, and comes back after it.
class LDQOfferPopup : public Component {
 public:
  using Pack = std::optional<PurchaseModel>;  // none: the catalogue lacks it
  enum Source { SPIN_END, SPIN_BUTTON };

  Ref<Button> closeButton;
  Ref<Label> bottomTipTxt;  // optional: how long until spins come by themselves

  virtual void OnClose() { Close(); }  // the player's way out
  void UpdateBottonTip();

  void OnCreated() override;
  void OnEnabled() override;

 protected:
  void Buy(const Pack& pack, bool connected);
  virtual void OnPurchaseCompleted(const PurchaseModel& purchase);
  void OnPurchaseFailure(const PurchaseResult& result);
  void Close();

  Source source = SPIN_END;  // how he has run out of spins
};

class LDQOutOfSpinPopup : public LDQOfferPopup {
 public:
  static constexpr std::string_view ID_OOS1 = "larder_lux_oos_free1",
                                    ID_OOS2 = "larder_lux_oos_free2";

  Ref<PanelryNetworkedButton> purchaseButton;
  Ref<Label> spinsAmount, priceLabel;

  void Setup(bool isSpinButton) { source = isSpinButton ? SPIN_BUTTON : SPIN_END; }
  static Pack GetOOSPack();
  void OnPurchaseOOS(bool connected);
  void OnClose() override;

  void OnEnabled() override;

 private:
  TrackerPurchasePoints point() const;

  Pack package;
};

class LDQTripleBundleItem : public Component {
 public:
  using Click = Callback<void(bool connected, int index)>;

  Ref<PanelryNetworkedButton> purchaseButton;
  Ref<Label> priceTxt, rewardTxt;

  void Setup(int index, std::string_view price, std::string_view reward, Click onClick);
  void OnConnectionClick(bool connected) { onPurchaseClick(connected, packageIndex); }

 private:
  int packageIndex = 0;
  Click onPurchaseClick;
};

class LDQTripleBundlePopup : public LDQOfferPopup {
 public:
  static constexpr std::string_view ID_Bundle_01 = "larder_lux_oos_paid1",
                                    ID_Bundle_02 = "larder_lux_oos_paid2",
                                    ID_Bundle_03 = "larder_lux_oos_paid3";

  Ref<SceneObject> bundleItemRoot;
  std::vector<Ref<LDQTripleBundleItem>> bundleItems;

  void onPurchaseClick(bool connected, int index);

  void OnEnabled() override;

 private:
  std::vector<Pack> packs;
  int currentPurchasePackIndex = -1;
};

// Who closes it empty-handed is offered a video.
class LDQNotEnoughCoinsPopup : public LDQOfferPopup {
 public:
  static constexpr std::string_view ID_OOC = "larder_lux_ooc_bundle";

  Ref<PanelryNetworkedButton> purchaseButton;
  Ref<Label> coinsAmount, priceLabel;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;

  static Pack GetOOCPack() { return PurchaseModel::Of(ID_OOC); }
  void OnPurchaseOOC(bool connected);
  void OnClose() override;

  void OnEnabled() override;

 private:
  void OnPurchaseCompleted(const PurchaseModel& purchase) override;

  Pack package;
  Decimal initialCoins;
};

}  // namespace Larderlux
