# Compiler options for all targets, and tools that speed up the build if they are installed.

find_program(CCACHE ccache)
if(CCACHE)
    # Shares the results between all clones and presets on this machine. So paths inside the project are
    # ignored, and precompiled headers are identified by their .sum file (see Layers.cmake), because g++ never
    # writes the same precompiled header twice.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    add_compile_options(-fpch-preprocess -ffile-prefix-map=${PROJECT_SOURCE_DIR}=.)
endif()

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

find_program(MOLD mold)
if(MOLD AND NOT SANITIZE)  # mold 1.10 crashes on some code of the sanitizers
    add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wpedantic -Wno-missing-field-initializers -Werror)
# With optimisation, g++ 12 falsely reports overflows in "a" + std::string.
add_compile_options(-Wno-array-bounds -Wno-restrict -Wno-stringop-overflow)

if(SANITIZE)
    # Some optimisation, because sanitized tests are slow. Reports only need line numbers.
    add_compile_options(-O1 -g1)
    # With sanitizers, g++ 12 sees uninitialised values in std::regex that aren't there.
    add_compile_options(-Wno-maybe-uninitialized)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()
