#pragma once
// What makes one game differ from the next: its classes and its configuration. Each game registers
// itself from its own folder; whatever it leaves out is plain, or in a word game as in Lexomire.
//
//   static const GameTypes::Entry quizline({
//       .id = GameId::Quizline,
//       .player = GameTypes::Make<Player, QuizlinePlayer>,
//       .configure = [](AppConfigs& configs) { configs.econConfig->CreditPackMultiplier = 1; },
//   });
//
// A game that WordGames.h does not name brings its number and its name, which both stay for ever:
//
//   static const GameTypes::Entry aceturn({.id = GameId{22}, .name = "Aceturn", ...});

#include "app/Games.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AppConfigs;
class GameEcon;
class GameplayBehavior;
class HackBehavior;
class MetaGameBehavior;
class Player;

struct GameType {
  template <class T>
  using Maker = std::shared_ptr<T> (*)();

  GameId id{};
  std::string_view name;        // only of a game that brings it
  std::vector<Games> families;  // such as kWordGames: it gets what is registered for these
  Maker<Player> player = nullptr;
  Maker<GameEcon> econ = nullptr;
  Maker<GameplayBehavior> gameplayBehavior = nullptr;
  Maker<MetaGameBehavior> metaGameBehavior = nullptr;
  Maker<HackBehavior> hackBehavior = nullptr;
  void (*configure)(AppConfigs& configs) = nullptr;
};

class GameTypes {
 public:
  // One without an entry of its own gets an empty one.
  static const GameType& Of(WordGames::GameNames game);
  static std::vector<GameId> All();  // that have a name
  static std::optional<GameId> Named(std::string_view name);
  static const std::vector<std::string>& Faults();

  // Several entries of one game add up: its folder may bring the classes, another the
  // configuration. Two that bring the same thing are a fault.
  struct Entry {
    explicit Entry(const GameType& type);
  };
  template <class Base, class T>
  static std::shared_ptr<Base> Make() {
    return std::make_shared<T>();
  }
};
