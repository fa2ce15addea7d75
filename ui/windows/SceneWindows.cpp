// Puts the window managers, the tutorial overlay and the debug panel into the lobby, the game scene
// and the special scene of a game. Whatever the order there, popups lie on canvas 10, flyouts on
// 20, the overlay on 30 and the panel on 90.

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "ui/windows/KVQHUDWindow.h"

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

// On the way to or from a mini-game the last scene lingers, and its HUD would keep the new one out.
static void AddHud(SceneObject& object, bool takesOver) {
  if (!CompanyDevices::CompanyDevice()) return;
  if (takesOver && KVQHUDWindow::Instance()) KVQHUDWindow::Instance()->object()->DestroyNow();
  Fill(object, "ui/windows/KVQHUDWindow");
}

static const SceneManagers::Entry hud(kAllGames, "HUD", kScenes, 130, [](SceneObject& o) {
  AddHud(o, Scenes::Find(MetaGame().GetSceneNameFromSceneType(SceneType::Minigame)) != nullptr);
});
static const SceneManagers::Entry minigameHud(kAllGames, "HUD", {SceneType::Minigame}, 130,
                                              [](SceneObject& o) { AddHud(o, true); });
