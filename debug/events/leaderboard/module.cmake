uses(debug/panel events/leaderboard)
