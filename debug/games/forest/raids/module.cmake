uses(debug/panel games/forest/raids)
