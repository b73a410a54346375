/*
 * Two channels of samples, sized together because the length is read from the left alone.
 */
#pragma once
#include <vector>

struct Stereo {
    std::vector<float> left, right;

    explicit Stereo(std::size_t length = 0) : left(length), right(length) {}
    std::size_t Length() const { return left.size(); }
    void Resize(std::size_t length) { left.resize(length), right.resize(length); }
};
