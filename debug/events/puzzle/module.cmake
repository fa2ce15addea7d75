uses(debug/panel events/puzzle)
