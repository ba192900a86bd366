# What speeds the build up when the machine has it, and what every target compiles with.

find_program(CCACHE ccache)
if(CCACHE)
    # Other checkouts and presets on this machine compile the same sources: paths below the project don't count,
    # and precompiled headers go by what is in them (see the .sum in Layers.cmake), since g++ never makes the same
    # file twice.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    add_compile_options(-fpch-preprocess -ffile-prefix-map=${PROJECT_SOURCE_DIR}=.)
endif()

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

find_program(MOLD mold)
if(MOLD AND NOT SANITIZE)  # mold 1.10 breaks down over some of what sanitizers add
    add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wpedantic -Wno-missing-field-initializers -Werror)
# Optimising, g++ 12 sees overflows in "a" + std::string that aren't there.
add_compile_options(-Wno-array-bounds -Wno-restrict -Wno-stringop-overflow)

if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()
