# The addresses and keys of the services are built in, so that the program has them wherever it runs.
set(services ${CMAKE_SOURCE_DIR}/src/core/settings/services.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${services})
file(READ ${services} SERVICES)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/core/services.inc CONTENT "R\"json(@SERVICES@)json\"\n" @ONLY)
target_include_directories(core PRIVATE ${CMAKE_BINARY_DIR}/core)
