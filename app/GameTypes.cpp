#include "app/GameTypes.h"

#include <map>

static std::map<WordGames::GameNames, GameType>& All() {
  static auto& all = *new std::map<WordGames::GameNames, GameType>;
  return all;
}

GameTypes::Entry::Entry(const GameType& type) {
  All()[type.id] = type;
}

bool GameTypes::Has(WordGames::GameNames game) {
  return All().contains(game);
}

const GameType& GameTypes::Of(WordGames::GameNames game) {
  static const GameType plain;
  const auto found = All().find(game);
  return found == All().end() ? plain : found->second;
}
