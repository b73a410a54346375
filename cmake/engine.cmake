# What the program reads at run time lies in assets/ beside it.
file(GLOB_RECURSE files CONFIGURE_DEPENDS art/shaders/* art/sprites/* art/layouts/* art/skeletons/* art/animations/* art/style.xml)
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/assets/.copied
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/shaders ${CMAKE_BINARY_DIR}/assets/shaders
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/sprites ${CMAKE_BINARY_DIR}/assets/sprites
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/layouts ${CMAKE_BINARY_DIR}/assets/layouts
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/skeletons ${CMAKE_BINARY_DIR}/assets/skeletons
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CMAKE_SOURCE_DIR}/art/animations ${CMAKE_BINARY_DIR}/assets/animations
    COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/art/style.xml ${CMAKE_BINARY_DIR}/assets/style.xml
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/assets/.copied
    DEPENDS ${files} COMMENT "Copying what the program reads")
add_custom_target(engine_assets DEPENDS ${CMAKE_BINARY_DIR}/assets/.copied)
add_dependencies(engine engine_assets)
