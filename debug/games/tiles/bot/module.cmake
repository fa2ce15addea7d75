uses(debug/bot games/tiles)
