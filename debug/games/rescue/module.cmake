uses(debug/pages games/rescue)
