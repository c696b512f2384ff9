# The rooms of the house stand in one line; each sees only its own headers and those of the rooms it links.
# To hold that, every room's headers are reached through a folder that contains this room alone.

# add_room(NAME [LINKS targets...]): a library from every source below this folder, included as "NAME/...".
function(add_room name)
  cmake_parse_arguments(room "" "" "LINKS;PRIVATE_LINKS" ${ARGN})
  set(view ${CMAKE_BINARY_DIR}/rooms/${name})
  file(MAKE_DIRECTORY ${view})
  file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR} ${view}/${name} SYMBOLIC)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(sources)
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${view})
    target_link_libraries(${name} PUBLIC ${room_LINKS} PRIVATE project_options ${room_PRIVATE_LINKS})
  else()
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${view})
    target_link_libraries(${name} INTERFACE ${room_LINKS})
  endif()
endfunction()
