uses(debug/pages features/daily)
