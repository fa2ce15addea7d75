uses(debug/panel social/links)
