minigame_data(whack levels.json)
