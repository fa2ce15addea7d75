uses(debug/events/points games/forest/events)
