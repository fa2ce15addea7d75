/*
 * Keeps the build functions of all scenes by game and name, and hands the engine Find to look them
 * up.
 */
#include "app/scenes/GameScene.h"

#include "app/GameTypes.h"
#include "engine/scene/Scenes.h"

using Build = void (*)();

static Lasting<Plugs<Build>> AllScenes("scene");

static Action Find(std::string_view name) {
  const Build* build = AllScenes().Find(name);
  // "Game_Neon" without an entry is sought again as "Game"; a name without "_" stays whole and
  // fails again.
  if (!build) build = AllScenes().Find(name.substr(0, name.rfind('_')));
  return build ? Action(*build) : Action();
}

GameScene::GameScene(Games games, std::string_view name, Build build, std::source_location from) {
  AllScenes().Add({games, 0, std::string(name), from}, build);
  Scenes::FindBuildersWith(Find);
}

std::vector<GameId> GameScene::Playable(std::string_view folder) {
  std::vector<GameId> games;
  for (const GameId game : GameTypes::All())
    if (AllScenes().HasOwn(game, folder)) games.push_back(game);
  return games;
}
