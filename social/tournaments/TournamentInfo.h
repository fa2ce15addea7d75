#pragma once
// One tournament as the player sees it: the running one with its standings, or the result of the
// last, which has none.

#include "engine/data/DateTime.h"
#include "social/contests/RankedPlayer.h"

#include <optional>
#include <vector>

struct TournamentPlayer : RankedPlayer {};

struct TournamentInfo {
  int tierIndex = 0;  // 0: the top
  DateTime endTime;
  std::vector<TournamentPlayer> tournamentPlayers;  // the best first
  std::optional<TournamentPlayer> me;
  int myRank = -1;  // 0: the first
  int myScore = -1;
};
