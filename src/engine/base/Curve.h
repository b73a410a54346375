#pragma once
#include <glm/glm.hpp>
#include <memory>
#include <vector>

// A line through keys (cubic Hermite). Outside its keys it holds the end values, or repeats; without keys it is 0.
// Copies share their keys.
class Curve {
public:
    struct Key {
        float time, value, in, out; // tangents: value per time
    };

    Curve() = default;
    Curve(std::vector<Key> keys);

    static Curve Through(const std::vector<glm::vec2>& points); // (time, value), smooth, never beyond their values

    float At(float time) const;
    bool IsEmpty() const { return !_keys || _keys->empty(); }
    const std::vector<Key>& Keys() const;
    Curve Repeating() const;

private:
    std::shared_ptr<const std::vector<Key>> _keys;
    bool _repeats = false;
};
