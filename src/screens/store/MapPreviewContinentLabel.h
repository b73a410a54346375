#pragma once
#include "ui/elements/PartFinder.h"
#include <string>

// The name of a continent over the board of the preview, in the continent's colour.
class MapPreviewContinentLabel final : public PartFinder {
public:
    void Setup(const std::string& name, const glm::vec4& color, const glm::vec3& place); // on the board
    void Follow(const class Camera& camera);

private:
    glm::vec3 _place{0};
};
