uses(economy device events/frame features/cardpick social/clubscreens social/tournaments events/bigquiz events/bundles events/leaderboard social/account)
