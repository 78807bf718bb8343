# The headers that nearly every source includes are compiled once for the game and once for its tests.

function(precompiled NAME)
  if(CMAKE_DISABLE_PRECOMPILE_HEADERS)
    return()
  endif()
  file(CONFIGURE OUTPUT ${NAME}.cpp CONTENT "")
  add_library(${NAME} OBJECT ${CMAKE_BINARY_DIR}/${NAME}.cpp)
  target_precompile_headers(${NAME} PRIVATE ${ARGN})
  use_precompiled_flags(${NAME})
endfunction()

# A precompiled header only fits sources that have the same compiler flags. Some libraries add -pthread, so all sources
# get it. ccache needs -fpch-preprocess.
function(use_precompiled_flags TARGET)
  target_compile_options(${TARGET} PRIVATE -pthread -fpch-preprocess)
  target_link_libraries(${TARGET} PRIVATE fmt::fmt)
endfunction()

function(use_precompiled TARGET HEADERS)
  if(TARGET ${HEADERS})
    use_precompiled_flags(${TARGET})
    target_precompile_headers(${TARGET} REUSE_FROM ${HEADERS})
  endif()
endfunction()

set(standard <algorithm> <array> <cmath> <coroutine> <functional> <map> <memory> <optional> <ranges> <set> <span>
             <string> <unordered_map> <variant> <vector> <fmt/format.h>)
precompiled(standard_headers ${standard})
precompiled(test_headers ${standard} <filesystem> <sstream> <gtest/gtest.h>)
if(TARGET test_headers)
  target_link_libraries(test_headers PRIVATE GTest::gtest)
endif()
