uses(ui economy device social/links)
