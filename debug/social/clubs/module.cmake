uses(debug/pages social/clubs)
