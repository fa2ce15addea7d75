minigame_data(blocksnake word_data.json)
minigame_shuns_words(blocksnake)
