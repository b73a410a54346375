#include "core/objects/ExtensionsGameObject.h"
#include <algorithm>

namespace Qel::Extensions {
Bounds ExtensionsGameObject::GetMergedRenderBounds(const std::vector<MeshRenderer*>& renderers,
                                                   const std::vector<std::string>& ignoreNameContains)
{
    Bounds bounds;
    for (const MeshRenderer* renderer : renderers) {
        const std::string& name = renderer->Self().Name();
        bool isIgnored = std::ranges::any_of(ignoreNameContains,
                                             [&](const std::string& text) { return name.find(text) != name.npos; });
        if (!isIgnored || renderer == renderers.front()) bounds.Add(renderer->GetBounds());
    }
    return bounds.IsEmpty() ? Bounds{glm::vec3(0), glm::vec3(0)} : bounds;
}

Bounds ExtensionsGameObject::GetMergedRenderBounds(const Object& object,
                                                   const std::vector<std::string>& ignoreNameContains)
{
    return GetMergedRenderBounds(object.GetBelow<MeshRenderer>(), ignoreNameContains);
}

Bounds ExtensionsGameObject::GetMergedRenderBounds(const std::vector<Object*>& objects)
{
    std::vector<MeshRenderer*> renderers;
    for (const Object* object : objects) object->GetBelow(renderers); // counting one twice changes no box
    return GetMergedRenderBounds(renderers, {});
}
} // namespace Qel::Extensions
