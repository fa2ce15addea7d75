uses(debug/events/frame events/points)
