# What nearly everything reads is compiled once for each kind of reader: the host layer, the rooms from `foundation` up,
# and tests with benchmarks. Sources include what they use all the same.
set(common_headers <algorithm> <coroutine> <functional> <map> <memory> <optional> <string> <vector>
  <boost/describe.hpp> <boost/mp11.hpp> <fmt/format.h>)
set(headers_of_engine_core ${common_headers})
set(headers_of_foundation ${common_headers} foundation/Host.h)
set(headers_of_engine_core_test ${common_headers} foundation/Host.h <gmock/gmock.h>)
function(read_headers target owner)
  if(target STREQUAL owner)
    target_precompile_headers(${target} PRIVATE ${headers_of_${owner}})
    target_compile_options(${target} PRIVATE -Xclang -fno-pch-timestamp)  # or ccache never knows them again
  else()
    target_precompile_headers(${target} REUSE_FROM ${owner})
  endif()
endfunction()

# A room is a folder of src/ and a library. Its tests in tests/ are one program of the same name, and so are its
# benchmarks. What it stands on is written down for tools/includes.
set(plan ${CMAKE_BINARY_DIR}/plan.txt)
file(WRITE ${plan} "")
add_test(NAME includes COMMAND ${CMAKE_SOURCE_DIR}/tools/includes ${plan})
function(room folder)
  cmake_parse_arguments(room "" "TEST_PARTS" "STANDS_ON;TESTS_NEED" ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  list(JOIN room_STANDS_ON " " below)
  file(APPEND ${plan} "${name} ${below}\n")
  list(TRANSFORM room_STANDS_ON REPLACE "^debug$" "$<1:debug>")  # alone, that word means something else to CMake
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
  if(sources)
    add_library(${name} ${sources})
    target_link_libraries(${name} PUBLIC ${room_STANDS_ON})
    if(folder MATCHES "^engine/")
      target_compile_options(${name} PRIVATE $<$<BOOL:${SANITIZE}>:-O1>)  # it does most of what tests wait for
      read_headers(${name} engine_core)
    else()
      read_headers(${name} foundation)
    endif()
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${room_STANDS_ON})
  endif()
  file(GLOB tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
  if(tests)
    add_executable(${name}_test ${tests})
    target_link_libraries(${name}_test $<1:${name}> GTest::gmock GTest::gtest_main)
    read_headers(${name}_test engine_core_test)
    target_include_directories(${name}_test PRIVATE ${CMAKE_SOURCE_DIR})
    # Long tests run in parts side by side: GoogleTest deals their cases out to team_1, team_2 and so on.
    if(room_TEST_PARTS)
      foreach(part RANGE 1 ${room_TEST_PARTS})
        math(EXPR index "${part} - 1")
        add_test(NAME ${name}_${part} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name}_${part} PROPERTIES
          ENVIRONMENT "GTEST_TOTAL_SHARDS=${room_TEST_PARTS};GTEST_SHARD_INDEX=${index}")
      endforeach()
    else()
      add_test(NAME ${name} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endif()
    give_to_tests(${name}_test ${room_TESTS_NEED})
  endif()
  file(GLOB benchmarks CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/${folder}/*.cpp)
  if(benchmarks)
    add_executable(${name}_bench ${benchmarks} ${CMAKE_SOURCE_DIR}/benchmarks/Main.cpp)
    target_link_libraries(${name}_bench $<1:${name}> benchmark::benchmark)
    read_headers(${name}_bench engine_core_test)
    target_include_directories(${name}_bench PRIVATE ${CMAKE_SOURCE_DIR})
    give_to_tests(${name}_bench ${room_TESTS_NEED})
  endif()
endfunction()

# A room with live events, which startup/Events.cpp names.
macro(event folder)
  room(${folder} ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  list(APPEND events ${name})
endmacro()

function(give_to_tests program)
  foreach(need ${ARGN})
    if(need STREQUAL pages OR need STREQUAL level_files)
      add_dependencies(${program} ${need})
    else()
      target_link_libraries(${program} ${need})
    endif()
  endforeach()
endfunction()

# Messages of the game servers. Each schema becomes a header that stands beside it by name:
# "events/shop/service/EventShop.fbs" is included as "events/shop/service/EventShop.fbs.h", by sources of the rooms that
# link `messages` for themselves.
file(GLOB_RECURSE schemas CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.fbs)
set(messages "")
foreach(schema ${schemas})
  get_filename_component(folder ${schema} DIRECTORY)
  set(header ${CMAKE_CURRENT_BINARY_DIR}/messages/${schema}.h)
  add_custom_command(OUTPUT ${header} DEPENDS ${schema}
    COMMAND flatc --cpp --scoped-enums --filename-suffix .fbs -o ${CMAKE_CURRENT_BINARY_DIR}/messages/${folder}
      ${CMAKE_CURRENT_SOURCE_DIR}/${schema} VERBATIM)
  list(APPEND messages ${header})
endforeach()
add_library(messages INTERFACE ${messages})
target_include_directories(messages SYSTEM INTERFACE ${CMAKE_CURRENT_BINARY_DIR}/messages)
