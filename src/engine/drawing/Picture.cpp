/*
 * Reads, halves, cuts and writes pictures, held with the lowest row first and colours multiplied
 * by alpha. FromFile brings a file into that form and Save turns it back. Decode judges the pixel
 * count by the file's head before it unpacks anything, while Load, when unattended, may only read
 * the size and return a small picture.
 */
#include "engine/drawing/Picture.h"
#include "engine/base/Unattended.h"
#include <SDL2/SDL_image.h>
#include <algorithm>
#include <fstream>
#include <memory>
#include <optional>
#include <stdexcept>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Picture FromFile(SDL_RWops* file)
{
    // The 1 has the loader close the file, even when loading fails.
    Surface surface(file ? IMG_Load_RW(file, 1) : nullptr, SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) return {};
    Picture picture({surface->w, surface->h});
    for (int y = 0; y < surface->h; ++y) {
        // Rows are found by the pitch, in bytes, as they may be padded at their end.
        auto row = reinterpret_cast<const glm::u8vec4*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
        std::transform(row, row + surface->w, &picture.At(0, surface->h - 1 - y), [](glm::u8vec4 pixel) {
            if (pixel.a == 255) return pixel;
            return glm::u8vec4((glm::ivec3(pixel) * int(pixel.a) + 127) / 255, pixel.a);
        });
    }
    return picture;
}

// As the head of a PNG file says.
glm::ivec2 SizeOf(std::string_view file)
{
    const auto number = [&](std::size_t at) {
        // The lower two of four bytes, highest first: 0 0 3 32 is 800.
        return uint8_t(file[at + 2]) * 256 + uint8_t(file[at + 3]); // none is wider than that
    };
    return file.starts_with("\x89PNG") && file.size() >= 24 ? glm::ivec2(number(16), number(20)) : glm::ivec2(0);
}

// How many pixels it will have, by its head; none when that doesn't tell.
std::optional<double> CountPixels(std::string_view file)
{
    // Bytes past the end count as 0, so a file cut short needs no checks below, and the loop still
    // moves on each time round.
    auto byte = [&](std::size_t at) { return at < file.size() ? uint8_t(file[at]) : 0; };
    auto number = [&](std::size_t at) { return byte(at) * 256 + byte(at + 1); };
    if (file.starts_with("\x89PNG")) return (number(16) * 65536.0 + number(18)) * (number(20) * 65536.0 + number(22));
    if (!file.starts_with("\xFF\xD8\xFF")) return {};
    for (std::size_t at = 2; at < file.size();) {
        if (byte(at) != 0xFF || byte(at + 1) == 0xFF || byte(at + 1) == 0) { // filled up
            ++at;
            continue;
        }
        const int part = byte(at + 1);
        // These parts of a JPEG describe the frame, with height and then width after the length
        // and one more byte. The three left out of the range hold other things.
        if (part >= 0xC0 && part <= 0xCF && part != 0xC4 && part != 0xC8 && part != 0xCC)
            return double(number(at + 5)) * number(at + 7);
        // Bare markers have no length. For others the length includes its own two bytes, so 16
        // moves on by 18.
        const bool isBare = part == 0x01 || (part >= 0xD0 && part <= 0xD9);
        at += 2 + std::size_t(isBare ? 0 : number(at + 2));
    }
    return {};
}
} // namespace

Picture Picture::Decode(std::string_view file)
{
    constexpr double mostPixels = 4096 * 4096; // a small file can hold more than the memory does
    // A head that tells nothing counts as one pixel too many, so only PNG and JPEG files get
    // through.
    if (CountPixels(file).value_or(mostPixels + 1) > mostPixels) return {};
    return FromFile(SDL_RWFromConstMem(file.data(), int(file.size())));
}

Picture Picture::Load(const std::string& path)
{
    if (isUnattended) {
        std::string head(24, 0);
        std::ifstream(path, std::ios::binary).read(head.data(), std::streamsize(head.size()));
        // A PNG of 800 by 600 becomes 50 by 37. With a missing file or another format the size is
        // 0, and the normal way is taken.
        if (const glm::ivec2 size = SizeOf(head); size.x > 0) return Picture(glm::max(size / 16, 1));
    }
    return FromFile(SDL_RWFromFile(path.c_str(), "rb"));
}

Picture Picture::Half() const
{
    Picture half(glm::max(size / 2, 1));
    const glm::ivec2 next = glm::min(size - 1, 1); // a single row or column stands for both
    for (int y = 0; y < half.size.y; ++y)
        for (int x = 0; x < half.size.x; ++x) {
            // The step is 2, or 1 where a side has a single pixel, which is then read twice. Of an
            // odd side the last row or column is left out: 5 become 2.
            const glm::u8vec4* low = &At(x * (1 + next.x), y * (1 + next.y));
            const glm::u8vec4* high = low + std::ptrdiff_t(next.y) * size.x;
            const glm::ivec4 sum =
                glm::ivec4(low[0]) + glm::ivec4(low[next.x]) + glm::ivec4(high[0]) + glm::ivec4(high[next.x]);
            half.At(x, y) = glm::u8vec4((sum + 2) / 4);
        }
    return half;
}

void Picture::Insert(glm::ivec2 corner, const Picture& part)
{
    // Whole rows are copied, here and in Cut, so the part has to lie entirely within the larger
    // picture.
    for (int y = 0; y < part.size.y; ++y)
        std::copy_n(part.pixels.begin() + std::ptrdiff_t(y) * part.size.x, part.size.x, &At(corner.x, corner.y + y));
}

Picture Picture::Cut(glm::ivec2 corner, glm::ivec2 partSize) const
{
    Picture part(partSize);
    for (int y = 0; y < partSize.y; ++y) std::copy_n(&At(corner.x, corner.y + y), partSize.x, &part.At(0, y));
    return part;
}

void Picture::Save(const std::string& path) const
{
    std::vector<glm::u8vec4> rows(pixels.size());
    for (int y = 0; y < size.y; ++y) {
        auto row = pixels.begin() + std::ptrdiff_t(size.y - 1 - y) * size.x;
        std::transform(row, row + size.x, rows.begin() + std::ptrdiff_t(y) * size.x, [](glm::u8vec4 pixel) {
            if (pixel.a == 0) return glm::u8vec4(0);
            // Undoes the multiplying, with a small loss from rounding: 200 at alpha 128 was stored
            // as 100 and comes back as 199. The limit holds colours brighter than their alpha at
            // 255.
            return glm::u8vec4(glm::min(glm::ivec3(pixel) * 255 / int(pixel.a), 255), pixel.a);
        });
    }
    // The surface only borrows the rows' memory, so they have to outlive it.
    Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(rows.data(), size.x, size.y, 32, size.x * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0)
        throw std::runtime_error("The picture " + path + " can't be written: " + SDL_GetError());
}
