/*
 * Joins the root and the name without looking whether the file exists.
 */
#include "engine/AssetFile.h"
#include "engine/Resources.h"

std::string AssetFile(std::string_view name)
{
    return Resources::Root() + "/" + std::string(name);
}
