#pragma once
// A scene of some games, under the name that their behaviour gives it. Several games may each have
// their own scene of one name:
//
//   static const GameScene board(kWordGames, "Game", [] { ... makes the root objects ... });
//
// Themes dress the same scene by their templates, so "Game_Neon" is built by "Game" too.

#include "app/Plugs.h"

struct GameScene {
  GameScene(Games games, std::string_view name, void (*build)(),
            std::source_location from = std::source_location::current());

  // The games that can be played: each has a scene that not all games have. With a folder, only
  // those whose scene comes from there.
  static std::vector<GameId> Playable(std::string_view folder = {});
};
