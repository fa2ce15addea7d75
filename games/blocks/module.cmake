uses(ui)
