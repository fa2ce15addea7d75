uses(games/forest features/raids events/points social/network)
