uses(ui)  # the real coin counter has a button that sounds
