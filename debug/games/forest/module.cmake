uses(debug/words games/forest)
