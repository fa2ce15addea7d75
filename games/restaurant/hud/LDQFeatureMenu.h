#pragma once
// The menu of the slot game: its two screens, the store, the news and the map, with a count on the
// rows behind which something waits.

#include "app/SceneType.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"

#include <optional>

namespace Larderlux {

class LDQFeatureMenu : public WGFeatureMenu {
 public:
  struct LDQFeatureMenuItemConfig : FeatureMenuItemConfig {
    std::optional<std::string> notificationMessage;
  };

  void OnClickPlayItem() { GoTo(SceneType::Game); }
  void OnClickRestaurantItem() { GoTo(SceneType::Special); }
  void OnClickBuyItem();
  void OnClickNewsItem();
  void OnClickMapItem();

 protected:
  void SetupMenuItems() override;

 private:
  void SetupPlayItem();
  void SetupRestaurantItem();
  void SetupBuyItem();
  void SetupNewsItem();
  void SetupMapItem();
  void SetupAdControl() { SetupItem(FeatureMenuEntry::AdControl); }
  void AddRow(std::string_view title, std::string_view sprite, void (LDQFeatureMenu::*action)(),
              int count = 0);
  void GoTo(SceneType scene);
};

class LDQFeatureMenuItem : public FeatureMenuItem {
 public:
  void Setup(const FeatureMenuItemConfig& config) override;  // the shared rows: no count
  void Setup(const LDQFeatureMenu::LDQFeatureMenuItemConfig& config);

 private:
  SceneObject* NotiMessage() const { return object()->Find("Count"); }
  Label* NotiMessageTxt() const;
};

}  // namespace Larderlux
