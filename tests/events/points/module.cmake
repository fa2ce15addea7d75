uses(games/forest events/board)
