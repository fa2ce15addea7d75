#include "app/GameTypes.h"

#include <map>

static std::map<WordGames::GameNames, GameType>& All() {
  static auto& all = *new std::map<WordGames::GameNames, GameType>;
  return all;
}

template <class Part>
static void Take(Part& known, const Part& added) {
  if (added) known = added;
}

GameTypes::Entry::Entry(const GameType& type) {
  GameType& known = All()[type.id];
  known.id = type.id;
  Take(known.player, type.player);
  Take(known.econ, type.econ);
  Take(known.gameplayBehavior, type.gameplayBehavior);
  Take(known.metaGameBehavior, type.metaGameBehavior);
  Take(known.hackBehavior, type.hackBehavior);
  Take(known.configure, type.configure);
  known.usesLevelGenerators &= type.usesLevelGenerators;
}

const GameType& GameTypes::Of(WordGames::GameNames game) {
  static const GameType plain;
  const auto found = All().find(game);
  return found == All().end() ? plain : found->second;
}
