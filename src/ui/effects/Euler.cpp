/*
 * Converts between an object's world rotation and degrees, and leaves local angles to the object
 * itself. Both directions use the order YXZ, so that Set restores what Of returned; changing one
 * alone would turn objects wrongly. GLM refuses its gtx headers unless the define comes first.
 */
#define GLM_ENABLE_EXPERIMENTAL
#include "ui/effects/Euler.h"
#include "engine/scene/Object.h"
#include <glm/gtx/euler_angles.hpp>

glm::vec3 Euler::Of(const Object& object, bool isLocal)
{
    if (isLocal) return object.LocalEuler();
    glm::vec3 angles;
    glm::extractEulerAngleYXZ(glm::mat4_cast(object.Rotation()), angles.y, angles.x, angles.z);
    return glm::degrees(angles);
}

void Euler::Set(Object& object, const glm::vec3& degrees, bool isLocal)
{
    if (isLocal) return object.SetLocalEuler(degrees);
    const glm::vec3 angles = glm::radians(degrees);
    object.SetRotation(glm::quat_cast(glm::eulerAngleYXZ(angles.y, angles.x, angles.z)));
}
