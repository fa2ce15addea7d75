uses(ui economy words)
