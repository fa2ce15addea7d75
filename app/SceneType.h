#pragma once
// The kinds of scenes a game moves between. The game's meta-game behaviour turns them into scene
// names and back.

#include "engine/data/Names.h"

enum class SceneType {
  Bootstrap,
  Lobby,
  Game,
  Minigame,
  Leagues,
  Special,
  Store,
  Library,
  CategoryPacks,
  GameMode02,
  Pets,
  RaidAttack,
  ZirovoVuvovoEvent,
};
ENUM_NAMES(SceneType, Bootstrap, Lobby, Game, Minigame, Leagues, Special, Store, Library,
           CategoryPacks, GameMode02, Pets, RaidAttack, ZirovoVuvovoEvent)
