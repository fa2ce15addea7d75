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
endfunction()

precompile(engine -O2 ${standard_headers})
precompile(game -O1 ${standard_headers} ${engine_headers})
precompile(test -O0 ${standard_headers} ${engine_headers} <filesystem> <gmock/gmock.h>)
target_link_libraries(test_headers PRIVATE GTest::gmock)

# compile_as(TARGET engine|game|test)
function(compile_as target kind)
  get_target_property(options ${kind}_headers COMPILE_OPTIONS)
  target_compile_options(${target} PRIVATE ${options})
  target_precompile_headers(${target} REUSE_FROM ${kind}_headers)
  if(kind STREQUAL test)
    target_link_libraries(${target} PRIVATE GTest::gtest GTest::gmock)
  endif()
endfunction()
