uses(debug/pages)
