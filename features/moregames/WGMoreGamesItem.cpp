/*
 * Shows one game of the list and answers taps on it. SetParams keeps a copy of the game and fills
 * in title, icon and installed state from it. Both buttons lead to InstallOrPlayClicked, which
 * works with that copy.
 */
#include "features/moregames/WGMoreGamesItem.h"

#include "app/App.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/TextureImage.h"
#include "net/PanelryNetworkedButton.h"
#include "net/downloads/ImageRequest.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(WGMoreGamesItem, Component) {
  REQUIRED(entireButton, installButton, icon, installedGroup);
  FIELDS(title, installOrPlayTexts);
}

void WGMoreGamesItem::OnCreated() {
  entireButton->OnConnectionClick.Add(this, &WGMoreGamesItem::InstallOrPlayClicked);
  installButton->OnConnectionClick.Add(this, &WGMoreGamesItem::InstallOrPlayClicked);
}

void WGMoreGamesItem::SetParams(bool state, const GameApp& gameApp) {
  object()->SetActive(state);
  // An item that is switched off keeps its former game and contents.
  if (!state) return;
  myGameApp = gameApp;
  if (title) title->SetText(gameApp.uniqueName);
  LoadAsset(gameApp.assetName);
  CheckInstallation(gameApp.isInstalled);
}

// Icons come with the game or were fetched before.
void WGMoreGamesItem::LoadAsset(const std::string& name) {
  // The icon is set once and then kept. If no picture was found, the flag stays down and the next
  // SetParams tries again.
  if (name.empty() || imageLoaded) return;
  const std::string file = "networkgameicon" + name;
  TextureRef picture = ImageRequest::LoadFromPreCache(file);
  // The second choice, after the pictures loaded beforehand. Nothing is downloaded here, so
  // without either the icon stays as it is.
  if (!picture && ImageRequest::ImageInLocal(file)) picture = ImageRequest::LoadLocally(file);
  if (!picture) return;
  imageLoaded = true;
  icon->SetPicture(picture);
}

void WGMoreGamesItem::CheckInstallation(bool installed) {
  installButton->object()->SetActive(!installed);
  installedGroup->SetActive(installed);
  for (Label* const text : installOrPlayTexts)
    text->SetText(installed ? Localization::Localize("installed_upper", "INSTALLED")
                            : Localization::Localize("install_upper", "INSTALL"));
}

void WGMoreGamesItem::InstallOrPlayClicked(bool connected) {
  // An installed game opens without a connection; only one that is not installed needs it. An
  // empty package name makes the tap do nothing, with no message either.
  if (connected || myGameApp.isInstalled) {
    if (!myGameApp.packageName.empty())
      InstalledAppsPlugin::OpenApp(myGameApp.packageName,
                                   Concat("utm_source=networkbonus", App::Game()));
    return;
  }
  WGMessagePopup::TellOffline();
}
