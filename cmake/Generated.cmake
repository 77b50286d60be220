# Code that the build makes from schema/.
find_package(Python3 REQUIRED COMPONENTS Interpreter)
find_package(Protobuf REQUIRED)
set(generated ${PROJECT_BINARY_DIR}/generated)

# The headers count as by-products, so that ninja looks at whether they have changed: a new member rebuilds only what
# includes its subject.
file(GLOB subjects CONFIGURE_DEPENDS schema/ids/[^.]*.txt)
list(TRANSFORM subjects REPLACE ".+/(.+)\\.txt" "${generated}/core/ids/\\1.h" OUTPUT_VARIABLE subject_headers)
add_custom_command(
    OUTPUT ${generated}/core/ids.stamp
    BYPRODUCTS ${generated}/core/ids.h ${generated}/core/ids.cpp ${subject_headers}
    DEPENDS schema/make_ids.py ${subjects}
    COMMAND Python3::Interpreter schema/make_ids.py schema/ids ${generated}/core
    COMMAND ${CMAKE_COMMAND} -E touch ${generated}/core/ids.stamp
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    VERBATIM)
add_custom_target(make_ids DEPENDS ${generated}/core/ids.stamp)
add_library(ids INTERFACE)
add_dependencies(ids make_ids)

# The real-time protocol, for `#include "net/realtime/records.pb.h"` and so on. Its sources are huge: optimised lightly and kept
# apart from the build's other options, or they take minutes.
set(protocol ${PROJECT_BINARY_DIR}/protocol)
file(MAKE_DIRECTORY ${protocol}/net)
foreach(part records requests responses)
    set(generated_part ${protocol}/net/realtime/${part}.pb)
    add_custom_command(
        OUTPUT ${generated_part}.h ${generated_part}.cc
        DEPENDS schema/realtime/${part}.proto schema/realtime/records.proto
        COMMAND protobuf::protoc --proto_path=schema --cpp_out=${protocol}/net schema/realtime/${part}.proto
        WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
        VERBATIM)
    list(APPEND protocol_sources ${generated_part}.cc)
endforeach()
add_library(protocol STATIC ${protocol_sources})
target_compile_options(protocol PRIVATE -O1 -g0 -w)
target_include_directories(protocol SYSTEM PUBLIC ${protocol} ${protocol}/net)
target_link_libraries(protocol PUBLIC PkgConfig::PACKAGES)

# The tables that TableReflection knows: each class that has a header of its name in a subject's folder of data/tables.
file(GLOB tables RELATIVE ${PROJECT_SOURCE_DIR}/src/data/tables CONFIGURE_DEPENDS src/data/tables/*/[^.]*Table.h)
list(TRANSFORM tables REPLACE "(.+)" "#include \"data/tables/\\1\"" OUTPUT_VARIABLE includes)
list(TRANSFORM tables REPLACE ".+/(.+)\\.h" "TABLE(\\1)")
list(JOIN includes "\n" includes)
list(JOIN tables " " tables)
file(CONFIGURE OUTPUT ${generated}/data/tables/AllTables.h CONTENT "${includes}\n\n#define ALL_TABLES(TABLE) ${tables}\n")

# The records, likewise: the content builder writes rows through them.
file(GLOB records RELATIVE ${PROJECT_SOURCE_DIR}/src/data/tables CONFIGURE_DEPENDS src/data/tables/*/[^.]*Proto.h)
list(TRANSFORM records REPLACE "(.+)" "#include \"data/tables/\\1\"" OUTPUT_VARIABLE includes)
list(TRANSFORM records REPLACE ".+/(.+)\\.h" "RECORD(\\1)")
list(JOIN includes "\n" includes)
list(JOIN records " " records)
file(CONFIGURE OUTPUT ${generated}/data/tables/AllRecords.h CONTENT "${includes}\n\n#define ALL_RECORDS(RECORD) ${records}\n")
