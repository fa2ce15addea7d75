uses(debug/panel games/forest/chests)
