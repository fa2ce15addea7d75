uses(debug/events/dice debug/events/keys debug/events/piggy debug/events/piggyraid debug/events/puzzle
     debug/events/spinking events/streaks)
