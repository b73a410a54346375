/*
 * Computes easing curves from one "in" form per family. EaseAt splits the enum's value into family
 * and form, so the order in Ease, three forms a family after Linear, must match the case numbers
 * of In.
 */
#include "engine/base/Ease.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr float pi = std::numbers::pi_v<float>;
constexpr float overshoot = 1.70158f;

float BounceOut(float t)
{
    constexpr float n = 7.5625f, d = 2.75f;
    // The first arc reaches 1 at t = 1 / 2.75, as 7.5625 is 2.75 squared; the later ones dip to
    // 0.75, 0.9375 and 0.984375.
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
    if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
    return t -= 2.625f / d, n * t * t + 0.984375f;
}

// The "in" form of each family; out and in-out are its mirror images.
float In(int family, float t, float amplitude, float period)
{
    switch (family) {
    case 0:
        return 1 - std::cos(t * pi / 2);
    case 1:
        return t * t;
    case 2:
        return t * t * t;
    case 3:
        return t * t * t * t;
    case 4:
        return t * t * ((overshoot + 1) * t - overshoot);
    case 5:
        return 1 - BounceOut(1 - t);
    default: {
        // The wave only comes near 0 at the start, so the ends are set exactly.
        if (t <= 0 || t >= 1) return std::clamp(t, 0.0f, 1.0f);
        // Below 1 the asin of the next line would have no result.
        float height = std::max(amplitude, 1.0f);
        float shift = period / (2 * pi) * std::asin(1 / height);
        return -height * std::exp2(10 * (t - 1)) * std::sin((t - 1 - shift) * 2 * pi / period);
    }
    }
}
} // namespace

float EaseAt(Ease ease, float share, float amplitude, float period)
{
    if (ease == Ease::Linear) return share;
    // CubicOut is 8: 7 / 3 gives family 2, 7 % 3 gives form 1, and share 0.5 comes out as 1 -
    // 0.5^3 = 0.875.
    int family = (int(ease) - 1) / 3, form = (int(ease) - 1) % 3;
    if (form == 0) return In(family, share, amplitude, period);
    if (form == 1) return 1 - In(family, 1 - share, amplitude, period);
    return share < 0.5f ? In(family, 2 * share, amplitude, period) / 2
                        : 1 - In(family, 2 - 2 * share, amplitude, period) / 2;
}
