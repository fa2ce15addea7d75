# Sources are compiled about a dozen at a time, as one file that includes them: their common headers are
# read once, which halves the time of a first build. After an edit tools/compile takes them apart
# again, so that a file is compiled alone while somebody works on it.

set(JOINED_AT_ONCE 16)  # at most, on average

# join(RESULT NAME SOURCE ...): the files to compile instead of the sources, whose paths begin at
# the root. NAME tells one target's from another's.
#
# A source's place follows from its own path and from how often its module has doubled. So a new one
# changes one file only, and two that were apart are never joined by it.
function(join result name)
  list(LENGTH ARGN count)
  set(files 1)
  while(count GREATER_EQUAL JOINED_AT_ONCE)
    math(EXPR files "${files} * 2")
    math(EXPR count "${count} / 2")
  endwhile()
  foreach(source ${ARGN})
    string(MD5 digest ${source})
    string(SUBSTRING ${digest} 0 4 digits)
    math(EXPR file "0x${digits} % ${files}")
    string(APPEND content_${file} "#include \"${source}\"\n")
  endforeach()
  set(joined)
  foreach(file RANGE ${files})
    if(content_${file})
      set(path ${PROJECT_BINARY_DIR}/joined/${name}_${file}.cpp)
      file(CONFIGURE OUTPUT ${path} CONTENT "${content_${file}}" @ONLY)
      list(APPEND joined ${path})
    endif()
  endforeach()
  set(${result} ${joined} PARENT_SCOPE)
endfunction()

# Ninja has jobs to spare beyond the cores. With these it makes the content meanwhile.
cmake_host_system_information(RESULT cores QUERY NUMBER_OF_LOGICAL_CORES)
set_property(GLOBAL PROPERTY JOB_POOLS code=${cores})

function(compile_joined target)
  set_target_properties(${target} PROPERTIES JOB_POOL_COMPILE code
    CXX_COMPILER_LAUNCHER "${PROJECT_SOURCE_DIR}/tools/compile;${CMAKE_CXX_COMPILER_LAUNCHER}")
endfunction()
