uses(economy social/clubscreens)
