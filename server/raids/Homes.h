#pragma once
// What the players of a game with raids own: a forest, a restaurant. Each has one home, known by a
// number, whose record is the game's to fill.

#include "server/Route.h"

#include <optional>

struct Home {
  int id = 0;
  std::string player;  // of a seeded person too
  Json record;
};

class Homes {
 public:
  static constexpr int kFirstId = 1000;  // lower numbers are free for seeded people

  // The caller's, made from `fresh` when there is none yet; none for a stranger.
  static std::optional<Home> Settle(ServerCall& call, const Json& fresh);
  static std::optional<Home> OfCaller(ServerCall& call);
  static std::optional<Home> OfPlayer(ServerCall& call, const std::string& player);
  // The caller's, if that is its number.
  static std::optional<Home> Own(ServerCall& call, std::string_view id);
  static std::optional<Home> Find(ServerCall& call, int id);
  static std::vector<Home> All(ServerCall& call);  // of very many only those that changed last
  static void Save(ServerCall& call, const Home& home);
};
