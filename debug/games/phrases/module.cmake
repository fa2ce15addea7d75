uses(debug/pages games/phrases)
