#pragma once
// The games that something is meant for. Every registration begins with them:
//
//   kAllGames                            also those that are yet to come
//   kWordGames                           a family; a game names its families in its GameType
//   Games{GameId::Pocketril}             by name
//   kWordGames.Except(GameId::Groveline)
//
// Where only one of two registrations can count, the narrower one does: games by name before a
// family, a family before all.

#include "app/behavior/WordGames.h"

#include <cstdint>
#include <initializer_list>
#include <string_view>

using GameId = WordGames::GameNames;

class Games {
 public:
  constexpr Games(std::initializer_list<GameId> games) : width_(kNamed) {
    for (const GameId game : games) named_ |= Bit(game);
  }
  static constexpr Games All() { return Games(kAll, {}); }
  static constexpr Games Family(std::string_view family) { return Games(kFamily, family); }
  constexpr Games Except(GameId game) const {
    Games rest = *this;
    rest.excepted_ |= Bit(game);
    return rest;
  }

  bool Has(GameId game) const;
  bool HasRunning() const;
  int width() const { return width_; }

  static constexpr int kLastNumber = 62;  // that a new game can have

 private:
  enum Width { kNamed, kFamily, kAll };
  constexpr Games(Width width, std::string_view family) : width_(width), family_(family) {}
  // Ids are small, but for a single one.
  static constexpr uint64_t Bit(GameId game) {
    const int id = static_cast<int>(game);
    return uint64_t{1} << (id <= kLastNumber ? id : kLastNumber + 1);
  }

  Width width_;
  std::string_view family_;
  uint64_t named_ = 0, excepted_ = 0;
};

inline constexpr Games kAllGames = Games::All();
// Words swiped on a wheel of letters, onto the board of words/.
inline constexpr Games kWordGames = Games::Family("words");
