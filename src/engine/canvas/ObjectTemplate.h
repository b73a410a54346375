#pragma once
#include "engine/scene/Object.h"
#include <functional>
#include <memory>

// Objects as assets: built once, out of sight and never awake, for its users to clone.
class ObjectTemplate {
public:
    // Builds it below the parent that it is given; it goes with its last holder. For readers of AssetStore.
    static std::shared_ptr<Referable> Make(const std::function<Object&(Object& parent)>& build);
};
