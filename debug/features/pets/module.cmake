uses(debug/panel features/pets)
