uses(debug/pages games/tiles)
