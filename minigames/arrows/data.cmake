minigame_data(arrows word_sets.txt)
