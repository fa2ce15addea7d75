uses(debug/panel events/piggy)
