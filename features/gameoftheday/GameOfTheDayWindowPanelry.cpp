/*
 * Fills the window from the chosen game each time it is enabled, and tells GameOfTheDay that the
 * showing has happened. The icon comes from memory, from local storage or from the server, and all
 * three ways end in OnImageLoaded. A click opens the game's page and closes the window.
 */
#include "features/gameoftheday/GameOfTheDayWindowPanelry.h"

#include "app/App.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/TextureImage.h"
#include "features/gameoftheday/GameOfTheDay.h"
#include "net/downloads/ImageRequest.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(GameOfTheDayWindowPanelry, Component) {
  REQUIRED(gameNameLabel, assetIconTexture);
  FUNCTIONS(OnInstallButtonClick);
}

void GameOfTheDayWindowPanelry::Refresh() {
  GameOfTheDay* const promotion = GameOfTheDay::Instance();
  if (!promotion) return;
  promotion->JustShown();
  // Copies are taken because GameOfTheDay empties its own fields when it settles the promo.
  assetName = promotion->promoIconImageUrl;
  gamePackage = promotion->promoPackageName;
  gameName = promotion->promoName;
  gameNameLabel->SetText(gameName);
  App::Tracker()->track(Events::WG_GOTD_Shown, "Game Shown", gameName);
  LoadAsset();
}

void GameOfTheDayWindowPanelry::LoadAsset() {
  if (assetName.empty() || imageLoaded) return;
  // The name comes from the server, and must not lead out of the folder of pictures.
  const std::string file = "networkgameicon" + assetName.substr(assetName.find_last_of("/\\") + 1);
  TextureRef known = ImageRequest::LoadFromPreCache(file);
  if (!known && ImageRequest::ImageInLocal(file)) known = ImageRequest::LoadLocally(file);
  if (known) return OnImageLoaded(file, known);
  // The server is asked with the full name, while the picture is stored under the shortened one
  // that the lookups above use.
  ImageRequest::Load(InstalledAppsPlugin::IMAGE_SERVER_URL() + assetName, file,
                     {this, &GameOfTheDayWindowPanelry::OnImageLoaded},
                     [] { Log::Warning("Game of the day window image load error"); });
}

void GameOfTheDayWindowPanelry::OnImageLoaded(const std::string&, const TextureRef& texture) {
  imageLoaded = true;
  if (!texture) return;
  assetIconTexture->SetPicture(texture);
  assetIconTexture->SetEnabled(true);
}

void GameOfTheDayWindowPanelry::OnInstallButtonClick() {
  Log::Info("GameOfTheDayWindow : installGameOfTheDay");
  if (gamePackage.empty()) return;
  // Taking the package out of the field makes a second click return early. The name stays, as
  // tracking still needs it.
  InstalledAppsPlugin::OpenApp(std::exchange(gamePackage, {}),
                               Concat("utm_source=gameoftheweek", App::Game()));
  App::Tracker()->track(Events::WG_GOTD_Clicked, "Game Shown", gameName);
  KVQWindow::CloseWindow(object());
}
