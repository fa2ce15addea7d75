uses(games/blocks words)
