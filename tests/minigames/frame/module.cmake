uses(minigames/whack words)
