/*
 * Writes the values once at the start, pairing both lists by position; surplus entries of the
 * longer one are ignored.
 */
#include "ui/effects/SimpleMaterialPropertiesFloat.h"
#include "engine/drawing/MeshRenderer.h"

void SimpleMaterialPropertiesFloat::Started()
{
    if (!meshRenderer) return;
    for (std::size_t i = 0; i < std::min(floatValue.size(), propertyName.size()); ++i)
        meshRenderer->OwnMaterial().SetFloat(std::string_view(propertyName[i]), floatValue[i]);
}
