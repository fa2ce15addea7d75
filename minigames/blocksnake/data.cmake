minigame_data(blocksnake word_data.json)
