uses(social/clubs)
