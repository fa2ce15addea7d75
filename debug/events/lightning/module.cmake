uses(debug/panel events/lightning)
