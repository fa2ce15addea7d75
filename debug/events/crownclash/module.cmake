uses(debug/panel events/crownclash social/clubclash)
