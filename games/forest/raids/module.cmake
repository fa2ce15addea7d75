uses(games/forest features/raids social/network)
