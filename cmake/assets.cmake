# What the catalogue's things look like, and the addresses that lead there.
file(GLOB looks CONFIGURE_DEPENDS art/addresses/* art/dice/* art/pieces/* art/frames/* art/emotes/* art/avatars/* art/mapPacks/* art/themes/*)
set(copied ${CMAKE_BINARY_DIR}/assets/.looks)
set(copies "")
foreach(look ${looks})
    file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/art ${look})
    get_filename_component(folder ${name} DIRECTORY)
    list(APPEND copies COMMAND ${CMAKE_COMMAND} -E copy ${look} ${CMAKE_BINARY_DIR}/assets/${folder}/)
    file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/assets/${folder})
    if(folder STREQUAL "emotes") # their buttons show the same drawing as a sprite
        list(APPEND copies COMMAND ${CMAKE_COMMAND} -E copy ${look} ${CMAKE_BINARY_DIR}/assets/sprites/)
    endif()
endforeach()
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/assets/sprites ${CMAKE_BINARY_DIR}/assets/Sprites/Store/Emotes)
# What is packed with the program under a name of its own; the store shows four of the emotes so.
file(GLOB_RECURSE packed CONFIGURE_DEPENDS art/resources/*)
list(APPEND copies COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/resources ${CMAKE_BINARY_DIR}/assets)
foreach(emote thumbsUp angry cry laugh)
    list(APPEND copies COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/art/emotes/emote_${emote}.svg
                               ${CMAKE_BINARY_DIR}/assets/Sprites/Store/Emotes/emote_${emote}.svg)
endforeach()
add_custom_command(OUTPUT ${copied} ${copies} COMMAND ${CMAKE_COMMAND} -E touch ${copied} DEPENDS ${looks} ${packed} COMMENT "Copying the looks of things")
add_custom_target(looks ALL DEPENDS ${copied})
add_dependencies(assets looks)
