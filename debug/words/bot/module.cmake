uses(debug/bot words)
