# Each folder is compiled as one unit: the headers that its sources share are then read once instead of once for each.
#
# CMake's own unity build names the sources by absolute paths, so the compiler cache could serve no other checkout.
# These units name them relative to the include folders instead.

# Usage: folder_units(RESULT SOURCE...). With APART the result is the sources themselves. When `unit_size` is set, a folder
# with more sources gets several units, which different cores can compile at once. The largest units come first, since
# they are compiled in this order and the last one shouldn't keep a single core busy for long.
function(folder_units result)
    if(APART)
        set(${result} ${ARGN} PARENT_SCOPE)
        return()
    endif()

    set(folders)
    foreach(source ${ARGN})
        file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR} ${source})
        cmake_path(GET path PARENT_PATH folder)
        if(unit_size)
            list(APPEND earlier_${folder} ${path})
            list(LENGTH earlier_${folder} count)
            math(EXPR part "(${count} - 1) / ${unit_size}")
            if(part)
                string(APPEND folder ".${part}")
            endif()
        endif()
        list(APPEND folders ${folder})
        file(SIZE ${source} size)
        math(EXPR size_${folder} "0${size_${folder}} + ${size}")
        string(APPEND includes_${folder} "#include \"${path}\"\n")
    endforeach()
    list(REMOVE_DUPLICATES folders)
    set(by_size)
    foreach(folder ${folders})
        list(APPEND by_size "${size_${folder}} ${folder}")
    endforeach()
    list(SORT by_size COMPARE NATURAL ORDER DESCENDING)

    set(units)
    foreach(entry ${by_size})
        string(REGEX REPLACE "^[0-9]+ " "" folder ${entry})
        set(unit ${PROJECT_BINARY_DIR}/units/${folder}.cpp)
        file(CONFIGURE OUTPUT ${unit} CONTENT "${includes_${folder}}")
        list(APPEND units ${unit})
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()
