uses(debug/pages games/pairs)
