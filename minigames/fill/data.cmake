# The four other files are written beside the levels.
minigame_data(fill ../WordFill/word_fill_levels.json)
