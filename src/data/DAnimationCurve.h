#pragma once
#include "engine/base/Curve.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

// How something moves: for how long, and along which curve each of its properties goes.
class DAnimationCurve {
public:
    std::string_view id;
    std::span<const std::string_view> labels; // the properties
    float duration = 0, delay = 0;

    const Curve* GetCurve(std::string_view label) const; // or none

    // The curves as one text: for each label the number of keys and then time, value and both tangents of each key, all
    // joined by ","; the labels by "#". A text with too few or broken numbers throws.
    std::string data() const;
    void SetData(std::string_view text); // after the labels

private:
    static Curve Decode(std::string_view text);
    static std::string Encode(const Curve& curve);

    std::vector<Curve> _curves;
};
