uses(debug/panel)
