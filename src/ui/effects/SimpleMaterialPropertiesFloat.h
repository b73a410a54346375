#pragma once
#include "engine/scene/Component.h"
#include <string>
#include <vector>

class MeshRenderer;

// Gives one renderer's own material fixed values.
class SimpleMaterialPropertiesFloat final : public Component {
public:
    Ref<MeshRenderer> meshRenderer;
    std::vector<float> floatValue;
    std::vector<std::string> propertyName; // each of the value at its place

    void Started() override;
};
