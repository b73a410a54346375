#pragma once
#include "engine/drawing/MeshRenderer.h"
#include <string>
#include <vector>

namespace Qel::Extensions {
class ExtensionsGameObject {
public:
    // The box around all renderers but those whose object's name contains one of the texts; the first one always
    // counts. Without any it is a point at the origin.
    static Bounds GetMergedRenderBounds(const std::vector<MeshRenderer*>& renderers,
                                        const std::vector<std::string>& ignoreNameContains);
    // Around the active ones of the object and below it.
    static Bounds GetMergedRenderBounds(const Object& object, const std::vector<std::string>& ignoreNameContains);
    static Bounds GetMergedRenderBounds(const std::vector<Object*>& objects);
};
} // namespace Qel::Extensions
