uses(debug/panel features/gameoftheday)
