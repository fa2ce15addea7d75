#pragma once
// This game's small windows, and what it does differently in the shared ones: the cards of the
// store, the switches of the settings, the thanks for a rating.

#include "device/review/WGReviewPopup.h"
#include "economy/store/WGStoreItem.h"
#include "ui/menus/settings/WGMyToggle.h"
#include "ui/menus/settings/WGSettingsMiniPopup.h"
#include "ui/windows/Popup.h"

namespace Larderlux {

// A pack of coins, measured against the smallest pack of the player's level.
class LDQStoreItem : public WGStoreItem {
 public:
  static std::string ShortAmount(const Decimal& coins);  // "12.3K"
  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
};

class WelcomeBonusPopup : public Component {
 public:
  Ref<Button> buttonCollect;

  void OnCollect();
  void OnCreated() override;
};

class LDQOkayPopup : public Popup {
 public:
  Ref<Button> okayButton;

  void OnButtonClicked() { Close(); }
  void OnStart() override;
};
// Nothing opens this window yet.
class LDQBuildErrorPopup : public LDQOkayPopup {};
class LDQStarsInfoPopup : public LDQOkayPopup {};

class LDQSettingsMiniPopup : public WGSettingsMiniPopup {
 public:
  void LoadToggleButtons() override;
};

// Dims the icon of a switch that the player turns off.
class LDQSettingItemToggle : public Component {
 public:
  Ref<Image> iconImage;

  void OnCreated() override;
};

// Whether the device may tell of raids and attacks while the player is away.
class LDQToggleRaidNotifications : public WGMyToggle {
 public:
  static bool Allowed();
  void OnToggleChange(bool state) override;

 protected:
  bool FeatureIsOn() const override { return Allowed(); }
};

class LDQReviewPopup : public WGReviewPopup {
 protected:
  std::string_view Reward() const override { return "spins"; }
  void OnClick_Collect() override;
};

}  // namespace Larderlux
