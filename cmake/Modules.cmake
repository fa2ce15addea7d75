# A module is a folder with a file `module.cmake`, which says what it needs:
#
#   uses(words events/frame)        modules; what these use comes with them
#   libraries(PkgConfig::SDL)       only in engine/ and platform/
#
# The build finds it; no list names it. Its sources are all .cpp files in and below the folder.
# Programs link the objects themselves, not an archive: types register themselves from static
# variables, and a linker drops those from an archive when nothing else names their file.

set(FLOORS engine platform app common net ui economy device words events features social games
           minigames debug)

macro(uses)
  list(APPEND module_uses ${ARGN})
endmacro()
macro(libraries)
  list(APPEND module_libraries ${ARGN})
endmacro()

# All files of that pattern in and below the folders, as paths from the root.
function(find_below result pattern)
  list(TRANSFORM ARGN REPLACE "(.+)" "${PROJECT_SOURCE_DIR}/\\1/${pattern}")
  file(GLOB_RECURSE found RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS ${ARGN})
  set(${result} ${found} PARENT_SCOPE)
endfunction()

# The module in which a file or folder lies; empty when there is none.
function(module_of result path)
  while(path AND NOT path IN_LIST MODULES)
    cmake_path(GET path PARENT_PATH path)
  endwhile()
  set(${result} "${path}" PARENT_SCOPE)
endfunction()

# Whether ONLY asks for this folder, for one above it or for one inside it.
function(is_chosen result folder)
  set(${result} FALSE PARENT_SCOPE)
  if(NOT ONLY)
    set(${result} TRUE PARENT_SCOPE)
  endif()
  foreach(wanted ${ONLY})
    cmake_path(IS_PREFIX wanted ${folder} above)
    cmake_path(IS_PREFIX folder ${wanted} inside)
    if(above OR inside)
      set(${result} TRUE PARENT_SCOPE)
    endif()
  endforeach()
endfunction()

# The named modules and all that they use.
function(with_used result)
  set(all)
  set(open ${ARGN})
  while(open)
    list(POP_FRONT open module)
    if(NOT module IN_LIST MODULES)
      message(FATAL_ERROR "${module} is no module, but ${ARGN} would need it")
    endif()
    if(NOT module IN_LIST all)
      list(APPEND all ${module})
      list(APPEND open ${USES_${module}})
    endif()
  endwhile()
  list(SORT all)
  set(${result} ${all} PARENT_SCOPE)
endfunction()

# Links the objects of the named modules, and of all they use, into a program.
function(link_modules program)
  with_used(modules ${ARGN})
  foreach(module ${modules})
    string(REPLACE "/" "_" name module/${module})
    if(TARGET ${name})
      target_link_libraries(${program} PRIVATE ${name} ${LIBRARIES_${module}})
    endif()
  endforeach()
endfunction()

find_below(MODULES module.cmake ${FLOORS} tests/support)
list(TRANSFORM MODULES REPLACE "/module.cmake$" "")

find_below(sources *.cpp ${FLOORS} tests/support)
foreach(source ${sources})
  module_of(module ${source})
  if(module)
    list(APPEND SOURCES_${module} ${source})
  elseif(NOT ONLY)
    message(FATAL_ERROR "${source} would not be built: its folder needs a module.cmake")
  endif()
endforeach()

foreach(module ${MODULES})
  set(module_uses)
  set(module_libraries)
  include(${module}/module.cmake)
  set(USES_${module} ${module_uses})
  set(LIBRARIES_${module} ${module_libraries})
  if(NOT SOURCES_${module})
    continue()
  endif()
  string(REPLACE "/" "_" name module/${module})
  add_library(${name} OBJECT EXCLUDE_FROM_ALL ${SOURCES_${module}})
  target_link_libraries(${name} PRIVATE ${module_libraries})
  if(module MATCHES "^engine/")
    compile_as(${name} engine)
  elseif(module MATCHES "^tests/")
    compile_as(${name} test)
  else()
    compile_as(${name} game)
  endif()
endforeach()

# A module's tests may need more than the module itself: tests/FOLDER/module.cmake says so.
# GAME_MODULES is what the game program is made of.
find_below(watched module.cmake tests)  # only so that a new one is noticed
set(GAME_MODULES)
is_chosen(whole program)
foreach(module ${MODULES})
  set(module_uses)
  if(module MATCHES "^tests/")
    continue()
  endif()
  include(tests/${module}/module.cmake OPTIONAL)
  set(TESTS_USE_${module} ${module} ${module_uses})
  is_chosen(chosen ${module})
  if(chosen OR whole)
    list(APPEND GAME_MODULES ${TESTS_USE_${module}})
  endif()
endforeach()
