uses(ui device)
