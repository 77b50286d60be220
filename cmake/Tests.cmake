# One test program for each folder of tests/. Those of engine and core link without the game: nothing below may reach up.
enable_testing()
find_package(GTest REQUIRED)

# What all test programs share: the main function and one precompiled header. Tests are compiled quickly, not optimised.
add_library(test_base OBJECT tests/Main.cpp)
target_link_libraries(test_base PUBLIC settings libraries ids GTest::gmock GTest::gtest)
target_compile_options(test_base PUBLIC -O0)
target_precompile_headers(test_base PRIVATE <Precompiled.h> <gtest/gtest.h>)

function(add_folder_tests folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
    if(NOT sources)
        return()
    endif()
    folder_units(units ${sources})
    add_executable(test_${folder} ${units})
    target_link_libraries(test_${folder} PRIVATE test_base ${ARGN})
    target_precompile_headers(test_${folder} REUSE_FROM test_base)
    add_test(NAME ${folder} COMMAND test_${folder} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
endfunction()

add_folder_tests(engine engine)
add_folder_tests(core engine core)
file(GLOB folders RELATIVE ${PROJECT_SOURCE_DIR}/tests CONFIGURE_DEPENDS tests/*)
list(REMOVE_ITEM folders engine core)
foreach(folder ${folders})
    if(IS_DIRECTORY ${PROJECT_SOURCE_DIR}/tests/${folder})
        add_folder_tests(${folder} engine core game peers)
    endif()
endforeach()

# The fight's tests count allocations, except under the sanitizers, which need `new` for themselves.
if(NOT SANITIZE)
    target_sources(test_battle PRIVATE bench/Allocations.cpp)
endif()

find_package(benchmark)
file(GLOB benchmarks CONFIGURE_DEPENDS bench/*.cpp)
if(benchmark_FOUND AND benchmarks AND NOT SANITIZE)
    add_executable(benchmarks EXCLUDE_FROM_ALL ${benchmarks})
    target_link_libraries(benchmarks PRIVATE engine core game peers benchmark::benchmark_main)
endif()
