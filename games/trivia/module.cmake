uses(economy device events/frame features/cardpick social/clubscreens social/tournaments
     events/bundles events/leaderboard social/account features/dailybonus features/dailyquestion
     social/links events/bigquiz)
