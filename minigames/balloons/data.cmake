minigame_data(balloons ../WordBalloons/word_categories.json)
