/*
 * Fills and serves the help window: it connects the buttons once on creation, and renews the texts
 * and the how to play button at each enabling. How to play and the offline message get
 * WayBack(this) before this window closes; with a connection, the privacy policy opens by its URL
 * and help stays open.
 */
#include "ui/menus/WGHelpMenuPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "device/apps/SharePlugin.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "platform/DeviceIdPlugin.h"
#include "ui/menus/WGHowToPlayPopup.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGHelpMenuPopup, Component) {
  REQUIRED(privacyButton, versionText, supportIDText);
  FIELDS(howToPlayButton);
}

std::string WGHelpMenuPopup::url_privacy() {
  return App::Configuration()->gameConfig->privacyPolicyUrl;
}

void WGHelpMenuPopup::OnCreated() {
  if (howToPlayButton) howToPlayButton->clicked.Add(this, &WGHelpMenuPopup::OnClickHowToPlay);
  privacyButton->OnConnectionClick.Add(this, &WGHelpMenuPopup::OnClick_Privacy);
}

void WGHelpMenuPopup::OnEnabled() {
  // Without a door for it in this game, the button would lead nowhere.
  if (howToPlayButton)
    howToPlayButton->object()->SetActive(Doors::Offers("WGHowToPlayPopup", Visit::Button));
  versionText->SetText(DeviceIdPlugin::GetClientVersion());
  supportIDText->SetText(App::Player()->support);
}

void WGHelpMenuPopup::OnClick_Privacy(bool connected) {
  if (connected) return SharePlugin::OpenURL(url_privacy());
  WGMessagePopup::TellOfflineNext(WayBack(this));
  KVQWindow::CloseWindow(object());
}

// Behind help that leads nowhere comes the pause menu.
void WGHelpMenuPopup::OnClickHowToPlay() {
  // A reference into the window, so the assignment below lasts there. An action that is already
  // set is kept.
  Action& then = GetOrAdd<KVQWindow>()->Action_OnClose;
  if (!then) then = [] { MetaGame().OpenPauseMenu(); };
  Visit{.showNext = true, .back = WayBack(this)}.Show<WGHowToPlayPopup>();
  KVQWindow::CloseWindow(object());
}
