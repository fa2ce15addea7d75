# The tests of a folder stand in tests/FOLDER and are one program.

# None has a display. Those whose pictures matter draw for real; the graphics driver would take
# the others as long to load as the game.
set(DRAWS_FOR_REAL "^(common|debug|engine|program|ui)")
set(REAL_DRAWING SDL_VIDEODRIVER=offscreen SDL_RENDER_DRIVER=opengl LP_NUM_THREADS=2)
set(QUICK_DRAWING SDL_VIDEODRIVER=dummy SDL_RENDER_DRIVER=software)
# Each of them starts games. In a virtual machine each new page of memory costs much, so it comes in
# large pages, and 8 MB at a time: together that saves a sixth.
set(TEST_ENVIRONMENT SDL_AUDIODRIVER=dummy
    GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=8388608)

add_library(tests_main OBJECT EXCLUDE_FROM_ALL tests/main.cpp)
compile_as(tests_main test)

# test_program(tools/words [SOURCE ...]) makes the program tools_words_tests, of all sources in
# tests/tools/words unless some are named. It runs in several shards side by side.
function(test_program folder)
  set(sources ${ARGN})
  if(NOT sources)
    find_below(sources *.cpp tests/${folder})
  endif()
  list(LENGTH sources count)
  string(REPLACE "/" "_" name ${folder}_tests)
  join(joined ${name} ${sources})
  add_executable(${name} ${joined})
  compile_joined(${name})
  compile_as(${name} test)
  target_link_libraries(${name} PRIVATE tests_main)
  # More than a hundred are linked side by side.
  target_link_options(${name} PRIVATE $<$<BOOL:${MOLD}>:-Wl,--thread-count=1>)
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR})

  is_chosen(chosen ${folder})
  if(NOT chosen)
    set_target_properties(${name} PROPERTIES EXCLUDE_FROM_ALL TRUE)
    return()
  endif()
  # What plays whole games or builds whole lists takes longest, so it begins first.
  set(cost 1)
  if(NOT folder IN_LIST MODULES OR folder STREQUAL words)
    set(cost 2)
  endif()
  set(shards ${count})
  if(shards GREATER 8)
    set(shards 8)
  endif()
  set(drawing ${QUICK_DRAWING})
  if(folder MATCHES ${DRAWS_FOR_REAL})
    set(drawing ${REAL_DRAWING})
    # Each shard loads the graphics driver, and all folders together fill the cores anyway.
    if(NOT ONLY AND folder IN_LIST MODULES AND shards GREATER 2)
      set(shards 2)
      set(cost 2)
    endif()
  endif()
  foreach(shard RANGE 1 ${shards})
    math(EXPR index "${shard} - 1")
    add_test(NAME ${folder}:${shard} COMMAND ${name} --gtest_brief=1
             WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    # Only what hangs takes an hour, however busy the machine is and whatever is checked.
    set_tests_properties(${folder}:${shard} PROPERTIES TIMEOUT 3600 COST ${cost} ENVIRONMENT
      "${TEST_ENVIRONMENT};${drawing};GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

# What features give a program of tests to try: see tests/program/Registered.h.
function(add_rows_of_features program)
  list(TRANSFORM FLOORS PREPEND tests/ OUTPUT_VARIABLE folders)
  find_below(sources ForProgram.cpp ${folders})
  set(rows)
  foreach(source ${sources})
    string(REGEX REPLACE "^tests/" "" path ${source})
    module_of(module ${path})
    if(module)
      list(APPEND rows ${source})
    endif()
  endforeach()
  join(joined rows_of_features ${rows})
  add_library(rows_of_features OBJECT EXCLUDE_FROM_ALL ${joined})
  compile_joined(rows_of_features)
  compile_as(rows_of_features test)
  target_link_libraries(${program} PRIVATE rows_of_features)
endfunction()

# One program for each module that has tests. Those above the platform get tests/support. The game,
# its content and its server are built with them, but no test waits to be compiled until they are.
function(add_module_tests)
  list(TRANSFORM FLOORS PREPEND tests/ OUTPUT_VARIABLE folders)
  find_below(sources *.cpp ${folders})
  list(FILTER sources EXCLUDE REGEX "/ForProgram.cpp$")
  foreach(source ${sources})
    string(REGEX REPLACE "^tests/" "" path ${source})
    module_of(module ${path})
    is_chosen(chosen ${path})
    if(NOT module AND chosen)
      # A failing test, not a failing build: the game works when a feature's folder is deleted.
      add_test(NAME ${source}
               COMMAND sh -c "echo '${source} is not built: it tests no module'; exit 1")
    elseif(chosen OR NOT source MATCHES "Test.cpp$")
      list(APPEND tests_of_${module} ${source})
    endif()
  endforeach()

  foreach(module ${MODULES})
    is_chosen(chosen ${module})
    if(NOT chosen OR NOT tests_of_${module})
      continue()
    endif()
    if(TESTS_MISS_${module})
      message(WARNING "The tests of ${module} are left out: there is no ${TESTS_MISS_${module}}")
      continue()
    endif()
    test_program(${module} ${tests_of_${module}})
    string(REPLACE "/" "_" name ${module}_tests)
    set(linked ${TESTS_USE_${module}})
    if(NOT module MATCHES "^(engine|platform)" AND tests/support IN_LIST MODULES)
      list(APPEND linked tests/support)
    endif()
    link_modules(${name} ${linked})
  endforeach()
endfunction()
