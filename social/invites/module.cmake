uses(ui economy device events/frame social/links)
