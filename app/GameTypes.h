#pragma once
// What makes one game differ from the next: its classes and its configuration. Each game registers
// itself from its own folder; whatever it leaves out it shares with the default game, Lexomire.
//
//   static const GameTypes::Entry quizline({
//       .id = WordGames::GameNames::Quizline,
//       .player = GameTypes::Make<Player, QuizlinePlayer>,
//       .configure = [](AppConfigs& configs) { configs.appConfig->gameName = "Quizline"; },
//   });

#include "app/behavior/WordGames.h"

#include <memory>

class AppConfigs;
class GameEcon;
class GameplayBehavior;
class HackBehavior;
class MetaGameBehavior;
class Player;

struct GameType {
  template <class T>
  using Maker = std::shared_ptr<T> (*)();

  WordGames::GameNames id{};
  Maker<Player> player = nullptr;
  Maker<GameEcon> econ = nullptr;
  Maker<GameplayBehavior> gameplayBehavior = nullptr;
  Maker<MetaGameBehavior> metaGameBehavior = nullptr;
  Maker<HackBehavior> hackBehavior = nullptr;
  bool usesLevelGenerators = true;  // its levels are words from a LevelGenerator
  void (*configure)(AppConfigs& configs) = nullptr;
};

class GameTypes {
 public:
  // One without an entry of its own gets an empty one.
  static const GameType& Of(WordGames::GameNames game);

  // Several entries of one game add up: its folder may bring the classes, another the
  // configuration.
  struct Entry {
    explicit Entry(const GameType& type);
  };
  template <class Base, class T>
  static std::shared_ptr<Base> Make() {
    return std::make_shared<T>();
  }
};
