# The level table is written beside the categories.
minigame_data(bubbles ../WordBubbles/WordGameCategoriesCategories.csv)
