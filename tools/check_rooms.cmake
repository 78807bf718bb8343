# cmake -DROOMS=FILE -DSTACK=PAGE -DSOURCES=FOLDER -P check_rooms.cmake
# Fails if a file includes a header of another folder that isn't below its own in the stack, or of a room that its own
# room doesn't see. A room sees itself and the rooms that it uses, also through others.
# CMakeLists.txt writes ROOMS, which sets room_of_FOLDER and seen_by_ROOM. STACK is the page whose table shows the
# folders from top to bottom.
cmake_minimum_required(VERSION 3.25)
include(${ROOMS})

# A file belongs to the room that names its nearest folder.
function(room_of FILE ROOM)
  get_filename_component(folder ${FILE} DIRECTORY)
  while(folder AND NOT DEFINED room_of_${folder})
    get_filename_component(folder ${folder} DIRECTORY)
  endwhile()
  set(${ROOM} "${room_of_${folder}}" PARENT_SCOPE)
endfunction()

# row_of_FOLDER is the number of the table's row in which a folder stands.
file(STRINGS ${STACK} rows REGEX "^\\| `[a-z_]+/`")
set(row_number 0)
foreach(row ${rows})
  math(EXPR row_number "${row_number} + 1")
  string(REGEX REPLACE "^\\| ([^|]*) \\|.*" "\\1" cell "${row}")
  string(REGEX MATCHALL "[a-z_]+" folders "${cell}")
  foreach(folder ${folders})
    set(row_of_${folder} ${row_number})
  endforeach()
endforeach()

file(GLOB_RECURSE files RELATIVE ${SOURCES} ${SOURCES}/*.h ${SOURCES}/*.cpp)
foreach(file ${files})
  room_of(${file} own_room)
  string(REGEX REPLACE "/.*" "" folder ${file})
  if(NOT own_room OR NOT row_of_${folder})
    message(SEND_ERROR "${file} lies in no room, or its folder isn't in the table of ${STACK}")
    continue()
  endif()
  file(STRINGS ${SOURCES}/${file} lines REGEX "^#include \"")
  foreach(line ${lines})
    string(REGEX REPLACE "^#include \"([^\"]*)\".*" "\\1" header "${line}")
    string(REGEX REPLACE "/.*" "" included_folder ${header})
    if(NOT included_folder STREQUAL folder AND NOT row_of_${included_folder} GREATER row_of_${folder})
      message(SEND_ERROR "${folder} isn't above ${included_folder} in the table: ${file} includes ${header}")
    endif()
    room_of(${header} included_room)
    if(NOT included_room IN_LIST seen_by_${own_room})
      message(SEND_ERROR "${own_room} doesn't see ${included_room}: ${file} includes ${header}")
    endif()
  endforeach()
endforeach()
