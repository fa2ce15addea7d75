uses(ui economy device words)
