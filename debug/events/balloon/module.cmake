uses(debug/panel events/balloon)
