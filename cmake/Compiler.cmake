# What every source is compiled with. A warning stops only .ci/run, because a newer compiler may have new ones.
# Two clients must reach the same bits: no contraction, no fast-math.
add_library(settings INTERFACE)
target_include_directories(settings INTERFACE ${PROJECT_SOURCE_DIR}/src ${PROJECT_BINARY_DIR}/generated)
# The checkout serves only names in quotes: the script `format` would hide the standard header `<format>`.
target_compile_options(settings INTERFACE -iquote${PROJECT_SOURCE_DIR}
    -Wall -Wextra -Wno-invalid-offsetof -Wno-missing-field-initializers
    $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage> -ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU AND CMAKE_CXX_COMPILER_VERSION VERSION_GREATER_EQUAL 13)
    # These warnings take a table's row for a part of the name by which the table was asked for, long texts for short ones,
    # and the end of a list of texts for its start.
    target_compile_options(settings INTERFACE -Wno-dangling-reference -Wno-array-bounds -Wno-stringop-overflow
        -Wno-stringop-overread -Wno-free-nonheap-object)
endif()
if(ASSERTIONS)
    target_compile_definitions(settings INTERFACE ASSERTIONS)
endif()
if(SANITIZE)
    target_compile_options(settings INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    target_link_options(settings INTERFACE -fsanitize=address,undefined)
endif()

# A large unit of the client takes up to 800 MB to compile, and under the sanitizers 1200 MB. Ninja would start two more at
# once than there are cores.
set(memory_of_unit 1000) # MB
if(SANITIZE)
    set(memory_of_unit 1500)
endif()
cmake_host_system_information(RESULT memory QUERY TOTAL_PHYSICAL_MEMORY) # MB
if(EXISTS /sys/fs/cgroup/memory.max)
    file(STRINGS /sys/fs/cgroup/memory.max container_memory) # bytes, or "max"
    if(container_memory MATCHES "^[0-9]+$")
        math(EXPR container_memory "${container_memory} / 1000000")
        if(container_memory LESS memory)
            set(memory ${container_memory})
        endif()
    endif()
endif()
math(EXPR compilers "${memory} / ${memory_of_unit} + 1")
set_property(GLOBAL PROPERTY JOB_POOLS compilers=${compilers})
set(CMAKE_JOB_POOL_COMPILE compilers)

find_program(MOLD mold)
if(MOLD)
    target_link_options(settings INTERFACE -fuse-ld=mold)
endif()

# What one checkout compiled serves another. By the headers themselves (DEPEND), not by what the preprocessor makes of them: a
# precompiled header is tied to their bytes.
# Not in a folder with a space in its path: there ccache 4.7 would let a second checkout watch the files of the first.
find_program(CCACHE ccache)
if(CCACHE AND NOT PROJECT_SOURCE_DIR MATCHES " ")
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_SLOPPINESS=pch_defines,time_macros
        CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 ${CCACHE})
endif()
