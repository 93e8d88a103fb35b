# Precompiles shared headers, and uses ccache to share compiled files between checkouts.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
    CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# precompile(HEADER TARGET...): precompiles the header for these targets. A precompiled header contains the paths of its
# checkout, so ccache identifies it by a hash of the preprocessed text without these paths. The hash is made last: if a
# header is saved in between, the compiler rejects the precompiled header, and nothing outdated is cached.
function(precompile header)
  get_filename_component(name ${header} NAME_WE)
  set(pch ${CMAKE_BINARY_DIR}/${name}.pch)
  get_directory_property(options COMPILE_OPTIONS)
  string(TOUPPER ${CMAKE_BUILD_TYPE} type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  set(compile ${CMAKE_CXX_COMPILER} -std=c++${CMAKE_CXX_STANDARD} ${flags} ${options} -I${CMAKE_SOURCE_DIR}/src
    -x c++-header ${CMAKE_SOURCE_DIR}/${header})
  add_custom_command(OUTPUT ${pch} ${pch}.sum DEPFILE ${pch}.d
    COMMAND ${compile} -fpch-instantiate-templates -MD -MF ${pch}.d -o ${pch}
    COMMAND ${compile} -E -dD | sed "s,${CMAKE_SOURCE_DIR},,g" | sha256sum > ${pch}.sum
    COMMENT "Precompiling ${header}" VERBATIM)
  add_custom_target(${name}_pch DEPENDS ${pch})
  foreach(target ${ARGN})
    add_dependencies(${target} ${name}_pch)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch \"${pch}\"")
    get_target_property(sources ${target} SOURCES)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${pch})
  endforeach()
endfunction()
