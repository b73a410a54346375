#pragma once
#include <algorithm>
#include <cmath>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>
#include <type_traits>

// The sums that a game does every day.
namespace Maths {
// Crossed limits are fine: the low one is looked at first.
template <class T> constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high)
{
    return value < low ? low : value > high ? high : value;
}

// Rounding to a whole number, the nearest int where it doesn't fit.
int RoundToEven(double value);       // halves to the even neighbour
int RoundAwayFromZero(double value); // halves away from zero
int RoundDown(double value);

// What is left of the value after whole lengths: never negative, and below the length.
template <class T> T Wrap(T value, std::type_identity_t<T> length);

// From a to b, the share held in 0 to 1.
template <class T> T Blend(const T& a, const T& b, float share)
{
    return a + (b - a) * Clamp(share, 0, 1);
}
glm::quat Blend(const glm::quat& a, const glm::quat& b, float share); // the short way
// Along the arc around the origin, the length changing evenly.
glm::vec3 BlendAlongArc(const glm::vec3& a, const glm::vec3& b, float share);

// Eases toward the target as a critically damped spring, in about the smoothing time. The velocity is kept between
// calls, so the target may change at any moment.
template <class T> T Follow(const T& from, const T& target, T& velocity, float smoothing, float delta,
                            float topSpeed = std::numeric_limits<float>::infinity());

// The rotation that turns z forward and y as near to up as it can be.
glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up = {0, 1, 0});

// How light a colour seems: 0 for black, 1 for white.
inline float Brightness(const glm::vec3& color)
{
    return glm::dot(color, {0.299f, 0.587f, 0.114f});
}
} // namespace Maths

template <class T> T Maths::Wrap(T value, std::type_identity_t<T> length)
{
    if constexpr (std::is_integral_v<T>) {
        T rest = value % length;
        return rest < 0 ? rest + length : rest;
    } else {
        T rest = std::fmod(value, length);
        if (rest < 0) rest += length;
        return rest < length ? rest : 0; // a tiny negative rest rounds up to the length
    }
}

template <class T>
T Maths::Follow(const T& from, const T& target, T& velocity, float smoothing, float delta, float topSpeed)
{
    if (delta <= 0) return from;
    smoothing = std::max(smoothing, 0.0001f);
    float pace = 2 / smoothing;
    float x = pace * delta;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // near e^-x, and never above 1

    T way = from - target;
    float length = glm::length(way), longest = topSpeed * smoothing;
    if (length > longest) way *= longest / length;
    T aim = from - way;
    T push = (velocity + way * pace) * delta;
    velocity = (velocity - push * pace) * decay;
    T next = aim + (way + push) * decay;

    // A spring that is about to swing beyond the target stops there.
    if (glm::dot(target - from, next - target) > 0) {
        next = target;
        velocity = T(0);
    }
    return next;
}
