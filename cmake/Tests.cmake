# One test program for each folder of tests/. Those of engine and core link without the game: nothing below may reach up.
enable_testing()
find_package(GTest REQUIRED)

# What all test programs share: the main function and one precompiled header. Tests are compiled quickly, not optimised.
add_library(test_base OBJECT tests/Main.cpp)
target_link_libraries(test_base PUBLIC settings libraries ids GTest::gmock GTest::gtest)
target_compile_options(test_base PUBLIC -O0)
target_precompile_headers(test_base PRIVATE <Precompiled.h> <gtest/gtest.h>)

# Building the content takes seconds, so ctest runs this program before all tests that need the content. They read its file.
add_library(test_content OBJECT tests/TestContent.cpp)
target_link_libraries(test_content PUBLIC settings libraries ids)
add_executable(write_test_content tests/WriteTestContent.cpp)
target_link_libraries(write_test_content PRIVATE test_content engine core game surroundings)
set(content_file ${PROJECT_BINARY_DIR}/test_content)
add_test(NAME content COMMAND write_test_content ${content_file} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
set_tests_properties(content PROPERTIES FIXTURES_SETUP content)

# The tests of these folders take longest, so each program runs in shards, side by side. There are several for each core:
# a core that has finished a quick one takes the next, while another core is still busy with a slow one.
set(slow_folders battle journeys)
set(shards 32)

# Usage: add_run(NAME PROGRAM [VARIABLE=VALUE...]). Adds a run of a test program, with these environment variables.
function(add_run name program)
    add_test(NAME ${name} COMMAND ${program} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set(environment ${ARGN})
    get_target_property(libraries ${program} LINK_LIBRARIES)
    if(test_content IN_LIST libraries)
        list(APPEND environment TEST_CONTENT=${content_file})
        set_tests_properties(${name} PROPERTIES FIXTURES_REQUIRED content)
    endif()
    set_tests_properties(${name} PROPERTIES ENVIRONMENT "${environment}")
endfunction()

function(add_folder_tests folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/[^.]*.cpp)
    if(NOT sources)
        return()
    endif()
    set(unit_size 8)
    folder_units(units ${sources})
    add_executable(test_${folder} ${units})
    target_link_libraries(test_${folder} PRIVATE test_base ${ARGN})
    target_precompile_headers(test_${folder} REUSE_FROM test_base)
    if(NOT folder IN_LIST slow_folders)
        add_run(${folder} test_${folder})
        return()
    endif()
    math(EXPR last "${shards} - 1")
    foreach(shard RANGE ${last})
        add_run(${folder}.${shard} test_${folder} GTEST_TOTAL_SHARDS=${shards} GTEST_SHARD_INDEX=${shard})
    endforeach()
endfunction()

add_folder_tests(engine engine)
add_folder_tests(core engine core)
file(GLOB folders RELATIVE ${PROJECT_SOURCE_DIR}/tests CONFIGURE_DEPENDS tests/*)
list(REMOVE_ITEM folders engine core)
foreach(folder ${folders})
    if(IS_DIRECTORY ${PROJECT_SOURCE_DIR}/tests/${folder})
        add_folder_tests(${folder} test_content engine core game unused surroundings)
    endif()
endforeach()

# The fight's tests count allocations, except under the sanitizers, which need `new` for themselves.
if(NOT SANITIZE)
    target_sources(test_battle PRIVATE bench/Allocations.cpp)
endif()

find_package(benchmark)
file(GLOB benchmarks CONFIGURE_DEPENDS bench/[^.]*.cpp)
if(benchmark_FOUND AND benchmarks AND NOT SANITIZE)
    add_executable(benchmarks EXCLUDE_FROM_ALL ${benchmarks})
    target_link_libraries(benchmarks PRIVATE test_content engine core game surroundings GTest::gtest
                          benchmark::benchmark_main)
endif()
