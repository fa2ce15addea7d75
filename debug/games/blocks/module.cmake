uses(debug/pages games/blocks)
