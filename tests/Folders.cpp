/*
 * Hands out the two folders that the build passes in as macros.
 */
#include "Folders.h"

std::string SourceFolder()
{
    return SOURCE_DIR;
}

std::string BuildFolder()
{
    return BUILD_DIR;
}
