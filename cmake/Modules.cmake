# A module is one folder of sources, compiled once into objects. Programs and tests link the
# objects themselves, not an archive: types register themselves from static variables, and a
# linker drops those from an archive when nothing else names their file.

# module(engine/data USES engine/x ... LIBS lib ...)
#   Sources: every .cpp of the folder and below. Tests: every .cpp of tests/<folder> becomes the test
#   program <name>_tests. FOLDERS names several folders that know one another, as one module.
function(module path)
  cmake_parse_arguments(M "" "" "FOLDERS;USES;LIBS" ${ARGN})
  string(REPLACE "/" "_" name ${path})
  if(NOT M_FOLDERS)
    set(M_FOLDERS ${path})
  endif()

  set(sources)
  set(tests)
  foreach(folder ${M_FOLDERS})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${folder}/*.cpp)
    list(APPEND tests ${found})
  endforeach()
  if(NOT sources)
    file(WRITE ${PROJECT_BINARY_DIR}/empty/${name}.cpp "")
    set(sources ${PROJECT_BINARY_DIR}/empty/${name}.cpp)
  endif()
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PRIVATE ${M_LIBS})

  set(all ${path})
  foreach(used ${M_USES})
    get_property(below GLOBAL PROPERTY MODULES_OF_${used})
    if(NOT below)
      message(FATAL_ERROR "${path} uses ${used}, which is not declared above it")
    endif()
    list(APPEND all ${below})
  endforeach()
  list(REMOVE_DUPLICATES all)
  set_property(GLOBAL PROPERTY MODULES_OF_${path} ${all})
  set_property(GLOBAL PROPERTY LIBS_OF_${path} ${M_LIBS})

  if(tests)
    add_executable(${name}_tests ${tests})
    link_modules(${name}_tests ${path})
    target_link_libraries(${name}_tests PRIVATE GTest::gtest GTest::gmock)
    target_sources(${name}_tests PRIVATE ${PROJECT_SOURCE_DIR}/tests/main.cpp)
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST TEST_PREFIX "${path}: "
                         WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
                         PROPERTIES TIMEOUT 120 ENVIRONMENT "${TEST_ENVIRONMENT}")
  endif()
endfunction()

# Links the objects of the named modules, and of all they use, into a program.
function(link_modules program)
  set(all)
  foreach(path ${ARGN})
    get_property(modules GLOBAL PROPERTY MODULES_OF_${path})
    list(APPEND all ${modules})
  endforeach()
  list(REMOVE_DUPLICATES all)
  foreach(path ${all})
    string(REPLACE "/" "_" name ${path})
    get_property(libs GLOBAL PROPERTY LIBS_OF_${path})
    target_link_libraries(${program} PRIVATE ${name} ${libs})
  endforeach()
endfunction()
