uses(debug/panel events/season)
