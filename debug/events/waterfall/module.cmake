uses(debug/panel events/waterfall)
