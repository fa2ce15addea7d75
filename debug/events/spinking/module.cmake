uses(debug/panel events/spinking)
