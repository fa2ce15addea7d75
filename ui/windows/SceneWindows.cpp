// Puts the window managers, the tutorial overlay and the debug panel into the lobby, the game scene
// and the special scene of a game. Whatever the order there, popups lie on canvas 10, flyouts on
// 20, the overlay on 30 and the panel on 90.

#include "app/SceneManagers.h"
#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"

static void Fill(SceneObject& object, std::string_view path) {
  object.Stretch();
  Resources::Make(path, &object);
}

static constexpr auto kScenes = {SceneType::Lobby, SceneType::Game, SceneType::Special};
static const SceneManagers::Entry popups(kAllGames, "Popups", kScenes, 100, [](SceneObject& o) {
  Fill(o, "ui/windows/WGWindowManager");
});
static const SceneManagers::Entry flyouts(kAllGames, "Flyouts", kScenes, 110, [](SceneObject& o) {
  Fill(o, "ui/windows/WGFlyoutManager");
});
static const SceneManagers::Entry overlay(kAllGames, "MaskOverlay", kScenes, 120,
                                          [](SceneObject& o) {
                                            Fill(o, "ui/windows/GameMaskOverlay");
                                          });

static const SceneManagers::Entry hud(
    kAllGames, "HUD", {SceneType::Lobby, SceneType::Game, SceneType::Special, SceneType::Minigame},
    130, [](SceneObject& o) {
      if (CompanyDevices::CompanyDevice()) Fill(o, "ui/windows/KVQHUDWindow");
    });
