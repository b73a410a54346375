#include "core/objects/TransformTracker.h"

void TransformTracker::SetTarget(Object* target)
{
    _target = target;
    Step();
}

void TransformTracker::SetOffset(const glm::vec3& offset)
{
    _offset = offset;
    Step();
}

void TransformTracker::Step()
{
    if (_target) Self().SetPosition(_target->Position() + _offset);
}
