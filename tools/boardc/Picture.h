#pragma once
#include <glm/glm.hpp>
#include <string>
#include <vector>

// Colours from 0 to 1 with straight alpha; the first row is the top one.
struct Picture {
    int width = 0, height = 0;
    std::vector<glm::vec4> pixels;

    Picture() = default;
    Picture(int width, int height, glm::vec4 color = glm::vec4(0)) : width(width), height(height), pixels(width * height, color) {}
    glm::vec4& At(int x, int y) { return pixels[y * width + x]; }
    const glm::vec4& At(int x, int y) const { return pixels[y * width + x]; }

    Picture Resized(int newWidth, int newHeight) const; // each new pixel the mean of what it covers
    std::string ToPng() const;
    void Save(const std::string& path) const;
};
