/*
 * Merges what games register, possibly in several entries, into one record for each id, and finds
 * games by id or name. Names come from two places, the enum itself and the records, and lookups
 * try the enum first. Conflicts stop nothing: they are collected as texts for Faults.
 */
#include "app/GameTypes.h"

#include "engine/data/Lasting.h"
#include "engine/data/Text.h"

#include <map>

static Lasting<std::map<WordGames::GameNames, GameType>> AllGameTypes;

static Lasting<std::vector<std::string>> Doubles;

GameTypes::Entry::Entry(const GameType& type) {
  // An entry with a name brings in a new game; one without only adds parts to a game. The check
  // has to run before the record is filled, or NameOf and Named would find this entry's own name
  // and report it.
  if (!type.name.empty()) {
    const int number = static_cast<int>(type.id);
    if (number < 1 || number > Games::kLastNumber || !NameOf(type.id).empty() || Named(type.name))
      Doubles().push_back(Concat(type.name, " (", number, ") needs a name and a number up to ",
                                 Games::kLastNumber, " that no other game has"));
  }
  GameType& known = AllGameTypes()[type.id];
  known.id = type.id;
  if (!type.name.empty()) known.name = type.name;
  known.families.insert(known.families.end(), type.families.begin(), type.families.end());
  const auto take = [&](auto part, std::string_view name) {
    // A part that this entry lacks leaves the known one in place. If both have it, the double is
    // noted and the later entry wins.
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

std::vector<GameId> GameTypes::All() {
  std::vector<GameId> games;
  for (const GameId game : ValuesOf<GameId>())
    if (game != GameId::None) games.push_back(game);
  for (const auto& [game, type] : AllGameTypes())
    if (!type.name.empty()) games.push_back(game);
  return games;
}

std::optional<GameId> GameTypes::Named(std::string_view name) {
  if (const auto known = ValueOf<GameId>(name)) return known;
  for (const auto& [game, type] : AllGameTypes())
    if (!name.empty() && type.name == name) return game;
  return std::nullopt;
}

std::string_view NameOf(GameId game) {
  const std::string_view name = NameOf<GameId>(game);
  return name.empty() ? GameTypes::Of(game).name : name;
}

const std::vector<std::string>& GameTypes::Faults() {
  return Doubles();
}

const GameType& GameTypes::Of(WordGames::GameNames game) {
  static const GameType plain;
  // Looking up with find adds no record for an unknown id, as the map's [] would; such an id gets
  // the shared plain type.
  const auto found = AllGameTypes().find(game);
  return found == AllGameTypes().end() ? plain : found->second;
}
