uses(debug/panel social/clubscreens)
