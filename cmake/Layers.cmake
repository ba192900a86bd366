# One layer of the house: all sources below a folder, that folder as its include root, and the include
# roots of the layers it stands on. A layer can't include what it isn't given here.
#
# HIDDEN libraries are for the layer's own sources: what stands above can't include them either.
#
# Layers are object libraries, so a file that only registers something (a component, a table) stays linked.

# Headers from outside the project. What is in the result is written down beside it, for ccache.
function(precompile target)
    target_precompile_headers(${target} PRIVATE ${ARGN})
    get_target_property(headers ${target} PRECOMPILE_HEADERS)
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum
        CONTENT "${headers} ${CMAKE_CXX_COMPILER_VERSION} ${Qt6_VERSION} ${CMAKE_BUILD_TYPE} ${SANITIZE}")
endfunction()

function(add_layer name)
    cmake_parse_arguments(arg "" "" "ON;LIBRARIES;HIDDEN" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*.cpp)
    # A folder with a CMakeLists.txt is a target of its own.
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
        target_link_libraries(${name} PUBLIC $<GENEX_EVAL:$<TARGET_PROPERTY:${below},INTERFACE_LINK_LIBRARIES>>)
    endforeach()
endfunction()
