# How everything is compiled: one standard, exact floats, the same result in every build.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# A record literal names what matters; the other fields keep their defaults.
add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers)
# An enumerator that a switch forgets, and a way out without a result, are faults.
add_compile_options(-Werror=switch -Werror=return-type)
# A match must repeat to the last bit: no fused operations, and nothing folded by the compiler
# that would come out otherwise at run time.
add_compile_options(-ffp-contract=off -frounding-math)
if(NOT CMAKE_DISABLE_PRECOMPILE_HEADERS) # GCC compiles: it tidies up its memory seldom, and is a seventh faster
  add_compile_options("SHELL:--param ggc-min-heapsize=1000000")
endif()
include_directories("${CMAKE_SOURCE_DIR}")

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Libraries name their objects in place of copying them: after a change nothing is written twice.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <LINK_FLAGS> <OBJECTS>")
