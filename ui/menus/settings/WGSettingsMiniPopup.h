#pragma once
// The small settings window behind the menu: sound, music, notifications, language and the social
// account. Games with other switches override LoadToggleButtons.

#include "ui/menus/settings/SocialSettings.h"

class Column;

class WGSettingsMiniPopup : public SocialSettings {
 public:
  Ref<Column> buttons_v;
  float verticalSpacing = 20;
  Ref<SceneObject> transform_button_toggles_parent;

  virtual void LoadToggleButtons();
  void AdjustButtonsSpacing();

  void OnPurchaseCompleted(std::string_view product);
  void OnRestoreTransactionsSuccess();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool pnEnabled = false;  // notifications, when the window opened
};
