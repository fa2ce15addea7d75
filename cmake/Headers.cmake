# Headers that nearly every source reads are compiled once. A source still includes what it uses.

set(standard_headers <algorithm> <array> <cmath> <coroutine> <cstdint> <functional> <map> <memory>
    <optional> <set> <string> <string_view> <unordered_map> <utility> <vector>)
# Only those that seldom change: each change to one of them compiles everything again.
set(engine_headers <engine/data/DateTime.h> <engine/data/Decimal.h> <engine/data/Json.h>
    <engine/data/Log.h> <engine/data/Text.h> <engine/scene/SceneObject.h> <engine/scene/Type.h>)

function(precompile kind optimisation)
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/${kind}_headers.cpp CONTENT "")
  add_library(${kind}_headers OBJECT EXCLUDE_FROM_ALL ${PROJECT_BINARY_DIR}/${kind}_headers.cpp)
  target_precompile_headers(${kind}_headers PRIVATE ${ARGN})
  if(NOT SANITIZE)
    target_compile_options(${kind}_headers PRIVATE ${optimisation})
  endif()
  # For the compiler cache. The compiled file holds the path of its build folder; what is in it
  # shows in the headers, which the cache compares one by one.
  foreach(extension pch gch)  # clang's and GCC's
    file(CONFIGURE OUTPUT CMakeFiles/${kind}_headers.dir/cmake_pch.hxx.${extension}.sum
         CONTENT ${kind})
  endforeach()
  add_custom_target(${kind}_headers_compiled DEPENDS $<TARGET_OBJECTS:${kind}_headers>)
endfunction()

precompile(engine -O2 ${standard_headers})
precompile(game -O1 ${standard_headers} ${engine_headers})
precompile(feature -O0 ${standard_headers} ${engine_headers})
precompile(test -O0 ${standard_headers} ${engine_headers} <filesystem> <gmock/gmock.h>)

# compile_as(TARGET engine|game|test)
function(compile_as target kind)
  get_target_property(options ${kind}_headers COMPILE_OPTIONS)
  target_compile_options(${target} PRIVATE ${options})
  # Named from the build folder, so that the compiler cache knows the command in all of them.
  target_compile_options(${target} PRIVATE
                         "SHELL:-include CMakeFiles/${kind}_headers.dir/cmake_pch.hxx")
  if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
    target_compile_options(${target} PRIVATE -fpch-deps)  # else it doesn't name those headers
  endif()
  add_dependencies(${target} ${kind}_headers_compiled)
  if(kind STREQUAL test)
    # By their plain names: who only plays has neither.
    target_link_libraries(${target} PRIVATE gtest gmock)
  endif()
endfunction()
