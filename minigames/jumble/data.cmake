minigame_data(jumble words.json)
minigame_shuns_words(jumble)
