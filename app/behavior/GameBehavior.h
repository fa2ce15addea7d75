#pragma once
// What makes the running game behave as itself, in three parts: the puzzle, everything around it,
// and its debug actions. Reached through Gameplay(), MetaGame() and App::getBehavior(). Code that
// differs between games asks here instead of testing which game runs.

#include "app/behavior/WordGames.h"

#include <memory>

class GameplayBehavior;
class HackBehavior;
class MetaGameBehavior;

class GameBehavior {
 public:
  // The classes that the game has registered (GameTypes.h). Where it has none, a word game gets
  // those of the default game, as does an id that no game claims; any other gets the plain ones.
  explicit GameBehavior(WordGames::GameNames game);

  // None of these is ever none.
  const std::shared_ptr<GameplayBehavior> gameplayBehavior;
  const std::shared_ptr<MetaGameBehavior> metaGameBehavior;
  const std::shared_ptr<HackBehavior> hackBehavior;
};
