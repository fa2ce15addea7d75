// The lobby and the game scene: the managers that belong there, the scene's template, and what
// features put into it. A game with a lobby of its own has its own template "Scenes/Lobby".

#include "app/SceneManagers.h"
#include "common/resources/WGResources.h"
#include "engine/scene/Scenes.h"
#include "ui/stage/StagePart.h"
#include "ui/themes/UITheme.h"

static void Build(SceneType type, std::string_view moldkit) {
  SceneManagers::AddTo(type);
  const SceneObject* const stage =
      SceneObject::Copy(WGResources::Load<SceneObject>(Concat("Scenes/", moldkit)));
  if (stage) StagePart::AddAll(*stage);
}

static void BuildLobby() {
  Build(SceneType::Lobby, "Lobby");
}

static void BuildGame() {
  Build(SceneType::Game, "Game");
}

// Themes dress the same scenes by their templates.
static const bool registered = [] {
  for (const Themes theme : ValuesOf<Themes>()) {
    const std::string suffix = theme == Themes::None ? "" : Concat("_", theme);
    Scenes::Register("LaunchScene" + suffix, BuildLobby);
    Scenes::Register("Game" + suffix, BuildGame);
  }
  return true;
}();
