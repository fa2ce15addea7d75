uses(games/forest/chests events/points events/lightning events/streaks events/wordhunt)
