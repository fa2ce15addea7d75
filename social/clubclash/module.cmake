uses(social/contests)
