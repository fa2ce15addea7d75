uses(games/forest/raids events/points)
