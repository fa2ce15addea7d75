uses(words social/clubs)
