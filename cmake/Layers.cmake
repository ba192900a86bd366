# add_layer(NAME [ON LAYER...] [LIBRARIES LIBRARY...] [HIDDEN LIBRARY...]) adds a layer: all sources below the
# folder NAME, which is also the layer's include root. The layer can only include headers of itself and of the
# layers after ON.
#
# HIDDEN libraries are only visible to the layer's own sources, and not to the layers above.
#
# Layers are object libraries, because a linker would drop sources from static libraries that only register
# something, such as a component or a table.

# Precompiles headers from outside of the project. ccache identifies the result by the .sum file beside it,
# which lists what the result depends on.
function(precompile target)
    target_precompile_headers(${target} PRIVATE ${ARGN})
    get_target_property(headers ${target} PRECOMPILE_HEADERS)
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum
        CONTENT "${headers} ${CMAKE_CXX_COMPILER_VERSION} ${Qt6_VERSION} ${CMAKE_BUILD_TYPE} ${SANITIZE}")
endfunction()

# Also builds what a program needs when it runs: other programs, and the official maps. CMake builds these before it
# compiles the program's sources, which don't need them.
option(COMPILE_ONLY "The sources are compiled, but no program runs" OFF)
function(add_runtime_dependencies target)
    if(NOT COMPILE_ONLY)
        add_dependencies(${target} ${ARGN})
    endif()
endfunction()

function(add_layer name)
    cmake_parse_arguments(arg "" "" "ON;LIBRARIES;HIDDEN" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*.cpp)
    # Folders with a CMakeLists.txt are targets of their own.
    file(GLOB_RECURSE lists ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*/CMakeLists.txt)
    foreach(list ${lists})
        get_filename_component(folder ${list} DIRECTORY)
        list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endforeach()
    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_CURRENT_SOURCE_DIR}/${name})
    target_link_libraries(${name} PUBLIC ${arg_LIBRARIES})
    foreach(hidden ${arg_HIDDEN})
        target_link_libraries(${name} PRIVATE ${hidden} INTERFACE $<LINK_ONLY:${hidden}>)
    endforeach()
    precompile(${name} <algorithm> <array> <cmath> <cstdint> <functional> <memory> <optional> <span> <string>
        <string_view> <unordered_map> <utility> <vector>)
    foreach(below ${arg_ON})
        target_include_directories(${name} PUBLIC ${CMAKE_CURRENT_SOURCE_DIR}/${below})
        # Hidden libraries are linked by the programs, which link all layers.
        target_link_libraries(${name} PUBLIC
            $<GENEX_EVAL:$<FILTER:$<TARGET_PROPERTY:${below},INTERFACE_LINK_LIBRARIES>,EXCLUDE,LINK_ONLY>>)
    endforeach()
endfunction()
