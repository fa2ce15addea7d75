/*
 * A loader makes one child object for each manager and survives with them. The flag is set only at
 * its start; loaders created after that destroy themselves, until KillYourself clears it.
 */
#include "app/scenes/WGManagerLoader.h"

#include "app/SceneManagers.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static bool& hasLoadedManagers = PerWorld(false);

DESCRIBE(WGManagerLoader, Component) {}

void WGManagerLoader::OnCreated() {
  if (hasLoadedManagers) return object()->Destroy();
  for (const SceneManagers::Manager& manager : SceneManagers::ForGame().All()) {
    const bool stays = manager.inMinigames == InMinigames::kStays;
    // A manager that stays may have outlived an earlier loader, and must not be made twice.
    if (stays && Scenes::surviving()->Find(manager.name)) continue;
    SceneObject* const home = SceneObject::Make(manager.name, object());
    manager.add(*home);
    if (stays) home->Survive();
  }
  object()->Survive();
}

void WGManagerLoader::OnStart() {
  hasLoadedManagers = true;
}

void WGManagerLoader::KillYourself() {
  hasLoadedManagers = false;
  object()->Destroy();
}
