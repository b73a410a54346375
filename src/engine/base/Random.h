#pragma once
#include <array>
#include <cstdint>
#include <glm/glm.hpp>

// The random source that everybody shares, for looks and choices that need not be fair to the last bit. It seeds
// itself; its state can be kept and put back.
class Random {
public:
    using State = std::array<uint32_t, 4>;
    static State GetState();
    static void SetState(const State& state);
    static void Seed(int seed);

    static float Share();                      // 0 to 1, both ends included
    static float Range(float low, float high); // both ends included
    static int Range(int low, int high);       // without the upper end; equal ends give that number
    static glm::vec2 InCircle();               // a point in the circle of radius 1

    // One of the list's elements; an empty value, without a draw, when it has none.
    template <class List> static typename List::value_type Element(const List& list)
    {
        if (list.empty()) return {};
        return list[std::size_t(Range(0, int(list.size())))];
    }
};
