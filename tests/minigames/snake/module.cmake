uses(words minigames/whack)
