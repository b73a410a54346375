#pragma once
#include <glm/glm.hpp>
#include <vector>

// The board cut into square cells. A cell's number counts along x first.
struct GridFrame {
    int width = 0, height = 0;
    glm::dvec2 corner{0}; // the board's point at the lower left corner of the first cell
    double cell = 1;      // board units

    int Count() const { return width * height; }
    int At(int x, int y) const { return y * width + x; }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    int At(glm::dvec2 point) const
    {
        glm::ivec2 place = glm::floor((point - corner) / cell);
        return Has(place.x, place.y) ? At(place.x, place.y) : -1;
    }
    // Calls with each cell of an upright box.
    void EachIn(glm::dvec2 low, glm::dvec2 high, auto call) const
    {
        const glm::ivec2 first = glm::max(glm::dvec2(0), (low - corner) / cell);
        const glm::ivec2 end = glm::min(glm::dvec2(width, height), (high - corner) / cell);
        for (int y = first.y; y < end.y; y++)
            for (int x = first.x; x < end.x; x++) call(At(x, y));
    }
    glm::dvec2 Center(int index) const { return corner + cell * (glm::dvec2(index % width, index / width) + 0.5); }
};

template <class T> using Cells = std::vector<T>; // one value a cell of a frame
