uses(events/frame social/clubscreens social/network)
