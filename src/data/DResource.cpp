/*
 * Writes the two failures of DResource::Load to the log, with type names demangled to be readable.
 */
#include "data/DResource.h"
#include "engine/base/Log.h"
#include <boost/core/demangle.hpp>
#include <fmt/format.h>

void DResource::LogMissing(const std::type_info& wanted) const
{
    Log::Error(fmt::format("Resource of type does not exist at path | Type: {} | Path: {}",
                           boost::core::demangle(wanted.name()), path));
}

void DResource::LogOtherType(const std::type_info& wanted) const
{
    // Load sets _type along with _resource, and comes here only with an asset kept.
    Log::Error(fmt::format("Resource is not of that type | Requested Type: {} | Resource type: {}",
                           boost::core::demangle(wanted.name()), boost::core::demangle(_type->name())));
}
