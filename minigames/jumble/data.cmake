minigame_data(jumble words.json)
