/*
 * Evaluates a line through keys, which must be in order of time because At searches them by
 * halves. Through works out the tangents from bare points. The keys never change once made, so
 * copies can share them, and Repeating changes only a flag in its copy.
 */
#include "engine/base/Curve.h"
#include <algorithm>
#include <cmath>

Curve::Curve(std::vector<Key> keys) : _keys(std::make_shared<const std::vector<Key>>(std::move(keys))) {}

Curve Curve::Through(const std::vector<glm::vec2>& points)
{
    std::vector<Key> keys;
    for (std::size_t i = 0; i < points.size(); ++i) {
        float slope = 0;
        if (i > 0 && i + 1 < points.size()) {
            glm::vec2 before = points[i] - points[i - 1], after = points[i + 1] - points[i];
            float in = before.y / before.x, out = after.y / after.x;
            // The harmonic mean leans to the flatter side, which prevents overshooting: slopes 1
            // and 3 give 2 * 3 / 4 = 1.5. Times must rise strictly for these divisions.
            if (in * out > 0) slope = 2 * in * out / (in + out); // level where the way turns back
        }
        keys.push_back({points[i].x, points[i].y, slope, slope});
    }
    return Curve(std::move(keys));
}

float Curve::At(float time) const
{
    if (IsEmpty()) return 0;
    const auto& keys = *_keys;
    float first = keys.front().time, last = keys.back().time;
    if (_repeats && last > first) {
        time = std::fmod(time - first, last - first);
        // fmod keeps the sign: with keys from 1 to 3, time 0 gives -1, and adding 3 makes 2.
        time += time < 0 ? last : first;
    }
    // Written as a negation so that NaN ends here too.
    if (!(time > first)) return keys.front().value;
    if (time >= last) return keys.back().value;
    auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float at, const Key& key) { return at < key.time; });
    // time lies strictly between the first and last key here, so both neighbours exist and length
    // is above 0.
    const Key &a = next[-1], &b = *next;
    float length = b.time - a.time;
    float t = (time - a.time) / length;
    if (!std::isfinite(a.out) || !std::isfinite(b.in)) return a.value; // a step
    float t2 = t * t, t3 = t2 * t;
    // Tangents are per unit of time; length converts them to the span from 0 to 1.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.in;
}

const std::vector<Curve::Key>& Curve::Keys() const
{
    static const std::vector<Key> none;
    return _keys ? *_keys : none;
}

Curve Curve::Repeating() const
{
    Curve copy = *this;
    copy._repeats = true;
    return copy;
}
