uses(debug/panel events/keys)
