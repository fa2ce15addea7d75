uses(debug/pages words)
