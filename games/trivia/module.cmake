uses(economy device events/frame features/cardpick features/quizmeta social/clubscreens social/tournaments
     events/bundles events/leaderboard social/account features/dailybonus features/dailyquestion
     social/links events/bigquiz)
