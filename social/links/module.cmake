uses(ui economy device features/awards)
