# The six word lists are written beside the levels.
minigame_data(ladder ../WordLadder/word_ladder_levels.txt)
target_sources(make-ladder PRIVATE ${CMAKE_CURRENT_LIST_DIR}/Rungs.cpp)
minigame_shuns_words(ladder)
