uses(minigames/frame)
computes()
