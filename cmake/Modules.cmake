# A module is a folder with a file `module.cmake`, which says what it needs:
#
#   uses(words events/frame)        modules; what these use comes with them
#   libraries(PkgConfig::SDL)       only in engine/ and platform/
#   computes()                      solves levels or the like, so its code is to be fast
#
# The build finds it; no list names it. Its sources are all .cpp files in and below the folder.
# Programs link the objects themselves, not an archive: types register themselves from static
# variables, and a linker drops those from an archive when nothing else names their file.

set(FEATURE_FLOORS words events features social games minigames debug)
set(FLOORS engine platform app common net ui economy device ${FEATURE_FLOORS})

macro(uses)
  list(APPEND module_uses ${ARGN})
endmacro()
macro(libraries)
  list(APPEND module_libraries ${ARGN})
endmacro()
macro(computes)
  set(module_computes TRUE)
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

# Whether a path such as events/piggy/bank.svg belongs to a feature that ONLY leaves out. Nothing
# that is half written there may stop the build.
function(is_left_out result path)
  string(REGEX MATCH "^[^/]+" floor ${path})
  set(${result} FALSE PARENT_SCOPE)
  if(whole OR NOT floor IN_LIST FEATURE_FLOORS)
    return()
  endif()
  foreach(module ${NEEDED_MODULES})
    cmake_path(IS_PREFIX module ${path} above)
    cmake_path(IS_PREFIX path ${module} inside)
    if(above OR inside)
      return()
    endif()
  endforeach()
  set(${result} TRUE PARENT_SCOPE)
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
  # Of what several have compiled, the linker takes the first: here the fastest.
  foreach(floor ${FLOORS} tests)
    foreach(module ${modules})
      string(REPLACE "/" "_" name module/${module})
      if(module MATCHES "^${floor}(/|$)" AND TARGET ${name})
        target_link_libraries(${program} PRIVATE ${name} ${LIBRARIES_${module}})
      endif()
    endforeach()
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

# Debug pages go with what they are about: one that uses a deleted module is left out.
function(leave_out_orphaned_pages)
  set(pages ${MODULES})
  list(FILTER pages INCLUDE REGEX "^debug/")
  foreach(module ${pages})
    set(module_uses)
    include(${module}/module.cmake)
    list(REMOVE_ITEM module_uses ${MODULES})
    if(module_uses)
      message(WARNING "${module} is left out: there is no ${module_uses}")
      list(REMOVE_ITEM MODULES ${module})
      leave_out_orphaned_pages()  # others may have used this one
      set(MODULES ${MODULES} PARENT_SCOPE)
      return()
    endif()
  endforeach()
endfunction()
leave_out_orphaned_pages()

# GAME_MODULES is what the game program is made of: the chosen modules, and what their tests need
# beyond them, which tests/FOLDER/module.cmake says.
find_below(watched module.cmake tests)  # only so that a new one is noticed
set(GAME_MODULES)
is_chosen(whole program)
foreach(module ${MODULES})
  is_chosen(chosen ${module})
  if((chosen OR whole) AND NOT module MATCHES "^tests/")
    set(module_uses)
    include(tests/${module}/module.cmake OPTIONAL)
    # Tests may take a feature as their example, and go with it when it is deleted.
    set(TESTS_MISS_${module} ${module_uses})
    list(REMOVE_ITEM TESTS_MISS_${module} ${MODULES})
    list(REMOVE_ITEM module_uses ${TESTS_MISS_${module}})
    set(TESTS_USE_${module} ${module} ${module_uses})
    list(APPEND GAME_MODULES ${TESTS_USE_${module}})
  endif()
endforeach()

# The engine is tested without a game, its content and its server: then only who asks gets them.
set(beside_engine ${ONLY})
list(FILTER beside_engine EXCLUDE REGEX "^engine(/|$)")
set(WITHOUT_GAME FALSE)
if(ONLY AND NOT beside_engine)
  set(WITHOUT_GAME TRUE)
endif()

# A feature's module.cmake is read only when something needs the feature.
list(JOIN FEATURE_FLOORS "|" feature)
set(open ${MODULES})
list(FILTER open EXCLUDE REGEX "^(${feature})(/|$)")
list(APPEND open ${GAME_MODULES})
set(NEEDED_MODULES)
while(open)
  list(POP_FRONT open module)
  if(module IN_LIST MODULES AND NOT module IN_LIST NEEDED_MODULES)
    list(APPEND NEEDED_MODULES ${module})
    set(module_uses)
    set(module_libraries)
    set(module_computes FALSE)
    include(${module}/module.cmake)
    set(USES_${module} ${module_uses})
    set(LIBRARIES_${module} ${module_libraries})
    set(COMPUTES_${module} ${module_computes})
    list(APPEND open ${module_uses})
  endif()
endwhile()

foreach(module ${MODULES})
  if(NOT SOURCES_${module})
    continue()
  endif()
  string(REPLACE "/" "_" name module/${module})
  join(joined ${name} ${SOURCES_${module}})
  add_library(${name} OBJECT EXCLUDE_FROM_ALL ${joined})
  compile_joined(${name})
  target_link_libraries(${name} PRIVATE ${LIBRARIES_${module}})
  if(module MATCHES "^engine/")
    compile_as(${name} engine)
  elseif(module MATCHES "^tests/")
    compile_as(${name} test)
  elseif(module MATCHES "^(events|features|social|games|minigames|debug)/" AND NOT COMPUTES_${module})
    compile_as(${name} feature)
  else()
    compile_as(${name} game)
  endif()
endforeach()
