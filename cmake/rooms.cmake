# room(game/map core engine): the library of all sources under src/game/map, linked with the rooms it uses.
# A main.cpp is left to the program that is made of the room, and a room inside another one belongs to itself alone.
function(room path)
  string(REPLACE "/" "_" name ${path})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${path}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  get_property(inner GLOBAL PROPERTY ROOMS)
  list(FILTER inner INCLUDE REGEX "^${path}/")
  foreach(room ${inner})
    list(FILTER sources EXCLUDE REGEX "/src/${room}/")
  endforeach()
  set_property(GLOBAL APPEND PROPERTY ROOMS ${path})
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

# test_room(match3 match3): the test program of all sources under tests/match3. CTest knows each case by its name, for
# ./test -R NAME; a run of all takes them in few processes, since most cases begin with a game that starts.
# That and joined sources (the release preset) halve what a clean build with all tests costs.
function(test_room path)
  string(REPLACE "/" "_" name ${path})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
  add_executable(${name}_tests ${sources})
  target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR}/tools)
  target_precompile_headers(${name}_tests PRIVATE <gtest/gtest.h> <functional> <memory> <string> <vector>)
  foreach(other ${ARGN})
    string(REPLACE "/" "_" other ${other})
    target_link_libraries(${name}_tests PRIVATE ${other})
  endforeach()
  target_link_libraries(${name}_tests PRIVATE places GTest::gtest GTest::gmock GTest::gtest_main)
  gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST
    PROPERTIES LABELS case TIMEOUT 120 ENVIRONMENT LP_NUM_THREADS=1)
  set(count 1)
  if(path IN_LIST SLOW_ROOMS)
    set(count 5)
  endif()
  foreach(i RANGE 1 ${count})
    math(EXPR index "${i} - 1")
    add_test(NAME ${name}_${i} COMMAND ${name}_tests --gtest_brief=1)
    set_tests_properties(${name}_${i} PROPERTIES LABELS room TIMEOUT 600
      ENVIRONMENT "LP_NUM_THREADS=1;GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()
