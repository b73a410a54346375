#include "ui/elements/PartFinder.h"
#include "engine/base/Log.h"
#include "ui/elements/TypeName.h"
#include <fmt/format.h>

Object* PartFinder::Get(const Object& base, std::string_view path)
{
    Object* found = base.Find(path);
    if (!found) Log::Warning(fmt::format("Get: the path '{}' does not exist inside {}", path, base.Name()), &base);
    return found;
}

Object* PartFinder::FindFor(const Object& base, std::string_view path)
{
    Object* found = base.Find(path);
    if (!found && path.find("btnClose") == path.npos)
        Log::Warning(fmt::format("Get<T>: the path '{}' does not exist inside {}", path, base.Name()), &base);
    return found;
}

void PartFinder::WarnMissing(const Object& found, std::string_view path, const std::type_info& type)
{
    Log::Warning(fmt::format("Get<T>: the path '{}' does not contain a component of {}", path, TypeName(type)), &found);
}
