#include "app/GameTypes.h"

#include "engine/data/Text.h"

#include <map>

static std::map<WordGames::GameNames, GameType>& AllGameTypes() {
  static auto& all = *new std::map<WordGames::GameNames, GameType>;
  return all;
}

static std::vector<std::string>& Doubles() {
  static auto& doubles = *new std::vector<std::string>;
  return doubles;
}

GameTypes::Entry::Entry(const GameType& type) {
  GameType& known = AllGameTypes()[type.id];
  known.id = type.id;
  known.families.insert(known.families.end(), type.families.begin(), type.families.end());
  const auto take = [&](auto part, std::string_view name) {
    if (!(type.*part)) return;
    if (known.*part) Doubles().push_back(Concat(type.id, " has its ", name, " twice"));
    known.*part = type.*part;
  };
  take(&GameType::player, "player");
  take(&GameType::econ, "econ");
  take(&GameType::gameplayBehavior, "gameplayBehavior");
  take(&GameType::metaGameBehavior, "metaGameBehavior");
  take(&GameType::hackBehavior, "hackBehavior");
  take(&GameType::configure, "configure");
}

const std::vector<std::string>& GameTypes::Faults() {
  return Doubles();
}

const GameType& GameTypes::Of(WordGames::GameNames game) {
  static const GameType plain;
  const auto found = AllGameTypes().find(game);
  return found == AllGameTypes().end() ? plain : found->second;
}
