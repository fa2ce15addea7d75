uses(economy device events/bigquiz events/piggy features/cardpick features/dailyquestion features/gifts features/quizmeta social/clubscreens)
