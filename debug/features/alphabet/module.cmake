uses(debug/panel features/alphabet)
