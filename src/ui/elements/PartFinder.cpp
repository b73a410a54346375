/*
 * Looks up parts of an object by path and turns a missing or wrongly typed one into an exception
 * that names the layout file, so a mistake there shows at once rather than as a null pointer
 * later.
 */
#include "ui/elements/PartFinder.h"
#include "engine/base/TypeName.h"
#include "engine/canvas/Layout.h"
#include <fmt/format.h>
#include <stdexcept>

Object* PartFinder::Get(const Object& base, std::string_view path)
{
    Object* found = base.Find(path);
    if (!found) Fail(base, fmt::format("{} has no {}", base.Name(), path));
    return found;
}

Object* PartFinder::FindFor(const Object& base, std::string_view path)
{
    // A path with "btnClose" in it may be absent and then gives null, so callers must check it.
    return path.find("btnClose") == path.npos ? Get(base, path) : base.Find(path);
}

void PartFinder::FailFor(const Object& found, std::string_view path, const std::type_info& type)
{
    Fail(found, fmt::format("{} is no {}", path, TypeName(type)));
}

void PartFinder::Fail(const Object& at, const std::string& why)
{
    throw std::runtime_error(Layout::FileOf(at) + ": " + why);
}
