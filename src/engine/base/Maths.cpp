#include "engine/base/Maths.h"

namespace {
int ToInt(double whole)
{
    if (std::isnan(whole)) return 0;
    return int(std::clamp(whole, double(std::numeric_limits<int>::min()), double(std::numeric_limits<int>::max())));
}
} // namespace

int Maths::RoundToEven(double value)
{
    return ToInt(std::nearbyint(value));
}

int Maths::RoundAwayFromZero(double value)
{
    return ToInt(std::round(value));
}

int Maths::RoundDown(double value)
{
    return ToInt(std::floor(value));
}

glm::quat Maths::Blend(const glm::quat& a, const glm::quat& b, float share)
{
    return glm::slerp(a, b, Clamp(share, 0, 1));
}

glm::vec3 Maths::BlendAlongArc(const glm::vec3& a, const glm::vec3& b, float share)
{
    share = Clamp(share, 0, 1);
    float lengthA = glm::length(a), lengthB = glm::length(b);
    float cosine = lengthA * lengthB > 0 ? glm::dot(a, b) / (lengthA * lengthB) : 1;
    if (cosine > 0.9999f) return Blend(a, b, share);

    glm::vec3 start = a / lengthA;
    glm::vec3 side = b / lengthB - start * cosine;
    if (cosine < -0.9999f) { // opposite: any arc will do
        glm::vec3 other = std::abs(start.y) < 0.9f ? glm::vec3(0, 1, 0) : glm::vec3(1, 0, 0);
        side = glm::cross(start, other);
    }
    float angle = std::acos(Clamp(cosine, -1, 1)) * share;
    return (start * std::cos(angle) + glm::normalize(side) * std::sin(angle)) * Blend(lengthA, lengthB, share);
}

glm::quat Maths::LookRotation(const glm::vec3& forward, const glm::vec3& up)
{
    if (glm::dot(forward, forward) < 1e-12f) return {1, 0, 0, 0};
    glm::vec3 front = glm::normalize(forward);
    glm::vec3 right = glm::cross(up, front);
    if (glm::dot(right, right) < 1e-12f) right = glm::cross(glm::vec3(0, 0, front.y > 0 ? -1 : 1), front);
    right = glm::normalize(right);
    return glm::quat_cast(glm::mat3(right, glm::cross(front, right), front));
}
