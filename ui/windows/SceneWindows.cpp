// Puts the window managers, the tutorial overlay and the debug panel into the lobby and the game
// scene. Whatever the order there, popups lie on canvas 10, flyouts on 20, the overlay on 30 and
// the panel on 90.

#include "app/SceneManagers.h"
#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"

static void Fill(SceneObject& object, std::string_view path) {
  object.Stretch();
  Resources::Make(path, &object);
}

static const bool registered = [] {
  for (const SceneType scene : {SceneType::Lobby, SceneType::Game}) {
    const auto add = [&](std::string_view name, int order, void (*fill)(SceneObject&)) {
      SceneManagers::Register(scene, {std::string(name), order, fill});
    };
    add("Popups", 100, [](SceneObject& o) { Fill(o, "ui/windows/WGWindowManager"); });
    add("Flyouts", 110, [](SceneObject& o) { Fill(o, "ui/windows/WGFlyoutManager"); });
    add("MaskOverlay", 120, [](SceneObject& o) { Fill(o, "ui/windows/GameMaskOverlay"); });
    add("HUD", 130, [](SceneObject& o) {
      if (CompanyDevices::CompanyDevice()) Fill(o, "ui/windows/KVQHUDWindow");
    });
  }
  return true;
}();
