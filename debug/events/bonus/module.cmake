uses(debug/panel events/bonus)
