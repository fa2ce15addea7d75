uses(debug/panel social/letterbank)
