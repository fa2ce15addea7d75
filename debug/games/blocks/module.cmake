uses(debug/panel games/blocks)
