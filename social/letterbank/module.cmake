uses(social/contests features/gifts)
