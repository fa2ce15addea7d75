uses(debug/panel events/bingo)
