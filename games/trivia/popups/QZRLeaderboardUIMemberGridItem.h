#pragma once
// A player's row on the trivia game's leaderboard. Stars are told in full; the medals of the first
// three are those of every game.

#include "events/leaderboard/LeaderboardViews.h"

class QZRLeaderboardUIMemberGridItem : public LeaderboardUIMemberGridItem {
 public:
  void UpdateUIFromMember(const LeaderboardPlayerInfo& info) override;
};
