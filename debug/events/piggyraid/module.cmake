uses(debug/panel events/piggyraid social/clubs)
