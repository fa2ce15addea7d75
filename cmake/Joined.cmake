# Sources are compiled a dozen at a time, as one file that includes them: their common headers are
# read once, which halves the time of a first build. After an edit tools/compile takes them apart
# again, so that a file is compiled alone while somebody works on it.

set(JOINED_AT_ONCE 12)

# join(RESULT NAME SOURCE ...): the files to compile instead of the sources, whose paths begin at
# the root. NAME tells one target's from another's.
function(join result name)
  list(LENGTH ARGN count)
  math(EXPR files "(${count} + ${JOINED_AT_ONCE} - 1) / ${JOINED_AT_ONCE}")
  set(joined)
  foreach(file RANGE 1 ${files})
    math(EXPR first "${count} * (${file} - 1) / ${files}")
    math(EXPR length "${count} * ${file} / ${files} - ${first}")
    list(SUBLIST ARGN ${first} ${length} sources)
    list(TRANSFORM sources REPLACE "(.+)" "#include \"\\1\"\n")
    string(JOIN "" content ${sources})
    set(path ${PROJECT_BINARY_DIR}/joined/${name}_${file}.cpp)
    file(CONFIGURE OUTPUT ${path} CONTENT "${content}" @ONLY)
    list(APPEND joined ${path})
  endforeach()
  set(${result} ${joined} PARENT_SCOPE)
endfunction()

function(compile_joined target)
  set_target_properties(${target} PROPERTIES
    CXX_COMPILER_LAUNCHER "${PROJECT_SOURCE_DIR}/tools/compile;${CMAKE_CXX_COMPILER_LAUNCHER}")
endfunction()
