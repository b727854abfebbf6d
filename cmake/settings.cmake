# Compiler settings that hold for every target, and what game and tools must agree in.

# Wrong results in the board model would be silent, so nothing may reorder or contract float arithmetic.
add_compile_options(-ffp-contract=off -Wall -Wextra)
if(CMAKE_SIZEOF_VOID_P EQUAL 4 AND CMAKE_SYSTEM_PROCESSOR MATCHES "86")
  add_compile_options(-msse2 -mfpmath=sse)  # else floats are kept with more digits than they have, now and then
endif()

# g++ 12 reports overlapping copies in `std::string = "x"` that aren't there, in optimised builds only.
add_compile_options($<$<AND:$<CXX_COMPILER_ID:GNU>,$<NOT:$<CONFIG:Debug>>>:-Wno-restrict>)

# A record made with some of its fields named is complete: the others have their defaults.
add_compile_options(-Wno-missing-field-initializers)

# In a unit of several sources, g++ takes each for a header and warns of what is private to it.
if(CMAKE_UNITY_BUILD AND CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  add_compile_options(-Wno-subobject-linkage)
endif()

# All rooms share one precompiled header, and so must agree in what it was made with. SDL asks for this in half of them.
add_compile_definitions(_REENTRANT)

# clang wants this to be alike wherever a precompiled header is shared, and one library asks for it.
add_compile_options($<$<CXX_COMPILER_ID:Clang>:-pthread>)

# Paths relative to the project: reports stay short, and work trees side by side share one compiler cache.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=.)

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_NOHASHDIR=1
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Thin archives name their objects instead of copying them.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")

set(SANITIZE "" CACHE STRING "Sanitizers to build with, for example address,undefined")
if(SANITIZE)
  # Undefined behaviour ends the program, as what the other sanitizers find does: else it is printed, and tests pass.
  add_compile_options(-fsanitize=${SANITIZE} -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  # In what they add g++ 12 finds faults that aren't there. Those that are there the other presets report.
  add_compile_options($<$<CXX_COMPILER_ID:GNU>:-w>)
  # At a fixed address: else each program carries a third more, to be adjusted at each start.
  add_link_options(-fsanitize=${SANITIZE} -no-pie)
endif()

# What a release sets. Folders that are built already take a new value from here, too, unless -D has told them another:
# a cache variable alone would keep the old one.
function(setting name value help)
  if(NOT DEFINED ${name} OR "${${name}}" STREQUAL "${${name}_AS_WRITTEN}")
    set(${name} "${value}" CACHE STRING "${help}" FORCE)
  endif()
  set(${name}_AS_WRITTEN "${value}" CACHE INTERNAL "")
endfunction()

# With it requests are signed, and the development server knows them.
setting(SERVER_KEY "5e1c07a9d2f84b36e0917c5a" "24 hexadecimal digits")
