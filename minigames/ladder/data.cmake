# The six word lists are written beside the levels.
minigame_data(ladder ../WordLadder/word_ladder_levels.txt)
target_sources(make-ladder PRIVATE ${CMAKE_CURRENT_LIST_DIR}/Rungs.cpp
                                   ${PROJECT_SOURCE_DIR}/tools/words/Letters.cpp
                                   ${PROJECT_SOURCE_DIR}/tools/words/UnwantedWords.cpp)
target_compile_definitions(make-ladder PRIVATE
                           DELICATE_WORDS="${PROJECT_SOURCE_DIR}/content/words/delicate.txt")
# The word tools know no engine, and have a function of the same name as one of its own.
set_source_files_properties(${PROJECT_SOURCE_DIR}/tools/words/Letters.cpp
                            PROPERTIES COMPILE_DEFINITIONS LetterCount=TileCount SKIP_PRECOMPILE_HEADERS ON)
