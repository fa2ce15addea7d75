uses(ui economy device)
