/*
 * Registers a case for a finished tournament in which tier 1 and rank 2 win 250. One step hands
 * the manager this result and shows it, and the other shows it once more and returns what the
 * player gained.
 */
#include "social/tournaments/TournamentsManager.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace tournamentsWon({
    "social/tournaments",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kOfflineStart,
    [](WonAndPaidTest& player) {
      TournamentsManager& tournaments = *TournamentsManager::Instance();
      tournaments.OnTournamentDataResponse(JsonOf(
          R"({"enabled": true, "tier_priority": 3, "ends_at": "2040-03-08T00:00:00Z",
               "rankings": [{"score": "4", "is_me": true}], "last_tier_priority": 1,
               "last_rank": 2, "last_score": 77})"));
      tournaments.ShowTournamentResults();
      player.Wait(1);
    },
    [](WonAndPaidTest& player) {
      TournamentsManager::Instance()->ShowTournamentResults();
      return player.Gain();
    },
    "250",
});
