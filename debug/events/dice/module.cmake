uses(debug/panel events/dice)
