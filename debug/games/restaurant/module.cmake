uses(debug/pages debug/events/points games/restaurant)
