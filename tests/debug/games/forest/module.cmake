uses(debug/games/forest/chests debug/games/forest/raids)
