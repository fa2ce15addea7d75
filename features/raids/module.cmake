uses(social/identity)
