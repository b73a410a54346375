#pragma once
#include "engine/scene/Object.h"

// Keeps its object at another one's place, with an offset in the world.
class TransformTracker : public Component {
public:
    Object* Target() const { return _target.Get(); }
    void SetTarget(Object* target);
    const glm::vec3& Offset() const { return _offset; }
    void SetOffset(const glm::vec3& offset);

    void Step() override;

private:
    Ref<Object> _target;
    glm::vec3 _offset{0};
};
