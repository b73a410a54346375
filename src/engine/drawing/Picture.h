#pragma once
#include <cstdint>
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

// Pixels in memory: red, green, blue and alpha in a byte each, the colours already multiplied by alpha, from the lowest
// row up.
struct Picture {
    Picture() = default;
    explicit Picture(glm::ivec2 size) : size(size), pixels(std::size_t(size.x) * size.y) {} // clear

    static Picture Decode(std::string_view file); // PNG or JPEG; empty when it is neither, or huge
    static Picture Load(const std::string& path);
    Picture Half() const; // half as wide and high
    void Insert(glm::ivec2 corner, const Picture& part);
    Picture Cut(glm::ivec2 corner, glm::ivec2 partSize) const;
    void Save(const std::string& path) const; // as PNG; throws when it can't be written

    bool IsEmpty() const { return pixels.empty(); }
    glm::u8vec4& At(int x, int y) { return pixels[std::size_t(y) * size.x + x]; }
    const glm::u8vec4& At(int x, int y) const { return pixels[std::size_t(y) * size.x + x]; }

    glm::ivec2 size{0};
    std::vector<glm::u8vec4> pixels;
};
