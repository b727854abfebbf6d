# room(game/map core engine): the library of all sources under src/game/map, linked with the rooms it uses.
# A main.cpp is left to the program that is made of the room.
function(room path)
  string(REPLACE "/" "_" name ${path})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${path}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  string(REPLACE "/" "_" others "${ARGN}")
  if(NOT sources)  # only headers
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${others})
    return()
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${others})
  target_precompile_headers(${name} PRIVATE <algorithm> <functional> <map> <memory> <string> <unordered_map> <vector>)
  # Components enter themselves in a list that templates look into: programs take in even what nothing calls.
  target_link_options(${name} INTERFACE "LINKER:--whole-archive,$<TARGET_FILE:${name}>,--no-whole-archive")
endfunction()

# test_room(match3 match3): the test program of all sources under tests/match3. CTest runs its cases in parallel.
function(test_room path)
  string(REPLACE "/" "_" name ${path})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
  add_executable(${name}_tests ${sources})
  set_target_properties(${name}_tests PROPERTIES UNITY_BUILD OFF)  # each has fixtures of its own, under the same names
  target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
  target_compile_definitions(${name}_tests PRIVATE SOURCE_DIR="${CMAKE_SOURCE_DIR}" BUILD_DIR="${CMAKE_BINARY_DIR}")
  target_precompile_headers(${name}_tests PRIVATE <gtest/gtest.h> <functional> <memory> <string> <vector>)
  foreach(other ${ARGN})
    string(REPLACE "/" "_" other ${other})
    target_link_libraries(${name}_tests PRIVATE ${other})
  endforeach()
  target_link_libraries(${name}_tests PRIVATE GTest::gtest GTest::gmock GTest::gtest_main)
  gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 120 ENVIRONMENT LP_NUM_THREADS=1)
endfunction()
