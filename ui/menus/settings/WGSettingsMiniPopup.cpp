/*
 * Adds the switches to the shared social part, records purchases that end the ads, and tells the
 * server when the notifications were changed. OnEnabled notes their state and OnDisabled compares
 * it. A matching purchase and the restore notice both end in OnRestoreTransactionsSuccess, which
 * marks the player and closes the window.
 */
#include "ui/menus/settings/WGSettingsMiniPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/resources/MoldkitLoader.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/Row.h"
#include "net/ServerHandler.h"
#include "ui/menus/settings/SettingsHooks.h"

DESCRIBE(WGSettingsMiniPopup, SocialSettings) {
  REQUIRED(transform_button_toggles_parent);
  FIELDS(buttons_v, verticalSpacing);
  FUNCTIONS(OnRestoreTransactionsSuccess);
}

void WGSettingsMiniPopup::OnCreated() {
  SocialSettings::OnCreated();
  SettingsHooks::Get().purchaseCompleted.Add(this, &WGSettingsMiniPopup::OnPurchaseCompleted);
  // Nothing posts this yet: it is for stores that can restore purchases, and this one cannot.
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnRestoreTransactionsSuccess");
  if (MetaGame().supportsMiniSettingsPopupSoundButtons()) LoadToggleButtons();
}

void WGSettingsMiniPopup::LoadToggleButtons() {
  // The copies are made in this order, and a switch whose moldkit is not found is left out without
  // holding up the others.
  for (const char* toggle :
       {"button_toggle_sound", "button_toggle_music", "button_toggle_notifications"})
    if (const SceneObject* const moldkit = MoldkitLoader::LoadMoldkit("Settings", toggle))
      SceneObject::Copy(moldkit, transform_button_toggles_parent);
}

void WGSettingsMiniPopup::OnEnabled() {
  SocialSettings::OnEnabled();
  // Taken each time the window is enabled, as the measure for OnDisabled.
  pnEnabled = LocalNotificationsPlugin::notification_status();
  AdjustButtonsSpacing();
}

void WGSettingsMiniPopup::AdjustButtonsSpacing() {
  if (buttons_v) buttons_v->SetSpacing(verticalSpacing);
}

void WGSettingsMiniPopup::OnDisabled() {
  SettingsHooks::Get().purchaseCompleted.Remove(this);
  ServerHandler* const server = ServerHandler::Instance();  // none while the game quits
  // Only the outcome counts: notifications switched off and on again while the window was open ask
  // for no flush.
  if (server && LocalNotificationsPlugin::notification_status() != pnEnabled)
    server->RequestDataFlush();
}

// ---- purchases that end the ads ----

void WGSettingsMiniPopup::OnPurchaseCompleted(std::string_view product) {
  // The id decides: one such as "remove_ads" goes on, while one such as "coins_100" leaves the
  // player and the window as they are.
  if (!Contains(product, "remove")) return;
  App::Player()->SetRemovedAds(true);
  OnRestoreTransactionsSuccess();
}

// There may have been nothing to restore.
void WGSettingsMiniPopup::OnRestoreTransactionsSuccess() {
  Player& player = *App::Player();
  const bool anyPurchaseCounts = MetaGame().purchasesAlwaysRemoveAds();
  // Only ever sets the mark, so ads already removed by OnPurchaseCompleted stay removed when this
  // condition fails. With num_purchase at 0 nothing is granted here, but the restore is still
  // noted below.
  if (anyPurchaseCounts && player.num_purchase > 0) player.SetRemovedAds(true);
  player.SetRestoredTransactions(true);
  Close();
}
