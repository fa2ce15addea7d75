uses(minigames/frame)
