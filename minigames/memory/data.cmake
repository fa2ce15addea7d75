minigame_data(memory ../WordMemory/word_categories.json)
