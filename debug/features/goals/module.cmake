uses(debug/pages features/goals)
