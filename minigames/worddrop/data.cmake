minigame_data(worddrop word_data.json)
