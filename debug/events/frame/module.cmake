uses(debug/pages events/frame)
