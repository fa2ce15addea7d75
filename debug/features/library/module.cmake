uses(debug/panel features/library)
