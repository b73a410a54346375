/*
 * Resizes pictures by area and writes them as PNG. Save stores what ToPng returns, which filters
 * the rows, packs them with zlib and wraps them in chunks.
 */
#include "Picture.h"
#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>
#include <zlib.h>

Picture Picture::Resized(int newWidth, int newHeight) const
{
    Picture result(newWidth, newHeight);
    const glm::dvec2 scale(double(width) / newWidth, double(height) / newHeight);
    for (int y = 0; y < newHeight; y++) {
        for (int x = 0; x < newWidth; x++) {
            // The new pixel covers the area from low to high, and old pixels count by their share
            // in it. From 3 pixels to 2 the scale is 1.5, so the first takes pixel 0 whole and
            // half of pixel 1.
            const glm::dvec2 low = glm::dvec2(x, y) * scale, high = low + scale;
            glm::vec4 sum{0};
            float weights = 0;
            for (int v = int(low.y); v < std::min(height, int(std::ceil(high.y))); v++) {
                for (int u = int(low.x); u < std::min(width, int(std::ceil(high.x))); u++) {
                    const double share = (std::min(high.x, u + 1.0) - std::max(low.x, double(u))) *
                                         (std::min(high.y, v + 1.0) - std::max(low.y, double(v)));
                    const glm::vec4 color = At(u, v);
                    // Colours are weighted by alpha, so that clear pixels don't tint the mean; the
                    // division after the loops undoes it.
                    sum += glm::vec4(glm::vec3(color) * color.a, color.a) * float(share);
                    weights += float(share);
                }
            }
            result.At(x, y) = sum.a > 0 ? glm::vec4(glm::vec3(sum) / sum.a, sum.a / weights) : glm::vec4(0);
        }
    }
    return result;
}

static void AddNumber(std::string& bytes, uint32_t number)
{
    // Highest byte first, as PNG stores its numbers.
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(number >> shift);
}

static void AddChunk(std::string& png, std::string content)
{
    // The content starts with its four-letter type, which the length leaves out but the checksum
    // covers.
    AddNumber(png, uint32_t(content.size() - 4));
    png += content;
    AddNumber(png, uint32_t(crc32(0, reinterpret_cast<const Bytef*>(content.data()), uInt(content.size()))));
}

std::string Picture::ToPng() const
{
    std::string rows;
    rows.reserve(size_t(height) * (width * 4 + 1));
    for (int y = 0; y < height; y++) {
        rows += char(1); // each byte as its difference to the pixel before
        glm::ivec4 before{0};
        for (int x = 0; x < width; x++) {
            const glm::ivec4 color = glm::clamp(At(x, y), 0.f, 1.f) * 255.f + 0.5f;
            // The difference wraps at 256, which a reader undoes: 10 after 250 is stored as 16.
            for (int i = 0; i < 4; i++) rows += char(color[i] - before[i]);
            before = color;
        }
    }
    // First an upper bound for the buffer; compress2 then sets size to the real length.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size(), 6) != Z_OK)
        throw std::runtime_error("can't pack a picture");
    packed.resize(size);

    std::string header = "IHDR";
    AddNumber(header, width);
    AddNumber(header, height);
    // The length is given because the string holds zero bytes, at which it would otherwise end.
    header += std::string("\x08\x06\0\0\0", 5);
    std::string png = "\x89PNG\r\n\x1a\n";
    AddChunk(png, header);
    AddChunk(png, "IDAT" + packed);
    AddChunk(png, "IEND");
    return png;
}

void Picture::Save(const std::string& path) const
{
    std::ofstream file(path, std::ios::binary);
    file << ToPng();
    // Flushing brings out write errors that the buffer would still hide.
    if (!file.flush()) throw std::runtime_error("can't write " + path);
}
