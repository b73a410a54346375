/*
 * Keeps pixels in memory until there is a window to draw in, then hands them to OpenGL. Most
 * pictures wait in _pixels and go up whole through Fill; large ones with mipmaps wait as a chain
 * of levels, for which FillLevels makes room and SendStrips sends some rows in each frame. All of
 * this is driven by Name, which also renews the mipmaps after a change, so it has to be asked in
 * each frame that draws the texture.
 */
#include "engine/drawing/Texture.h"
#include "engine/base/Clock.h"
#include "engine/base/Worker.h"
#include "engine/drawing/Window.h"
#include <algorithm>
#include <cstring>
#include <epoxy/gl.h>
#include <stdexcept>

namespace {
constexpr int largePixels = 1 << 18;  // what is larger comes in strips, each at least of this size
constexpr int mostFrames = 12;        // about so many for the largest
constexpr float mostPerWindow = 2.5f; // pixels of a large picture for each one of the window's width
int unfinishedFrame = -1;
} // namespace

Texture::Texture(Picture picture, Filter filter) : _size(picture.size), _filter(filter)
{
    // Counts pixels, not bytes: 512x512 is just not large, 1024x1024 is. _pixels stays empty for a
    // large one, and the halving goes on down to 1x1.
    if (filter == Filter::Mipmaps && picture.pixels.size() > largePixels) {
        _levels.push_back(std::move(picture));
        while (_levels.back().size != glm::ivec2(1)) _levels.push_back(_levels.back().Half());
        return;
    }
    _pixels.resize(picture.pixels.size() * 4);
    if (!_pixels.empty()) std::memcpy(_pixels.data(), picture.pixels.data(), _pixels.size());
}

Texture::Texture(glm::ivec2 size, Format format, Filter filter) : _size(size), _format(format), _filter(filter)
{
    _pixels.resize(std::size_t(size.x) * size.y * PixelBytes());
}

void Texture::SetPart(glm::ivec2 corner, const Picture& part)
{
    if (_format != Format::Colours) throw std::logic_error("a texture of cover takes no colours");
    SetPart(corner, part.size, part.pixels.data());
}

void Texture::SetPart(glm::ivec2 corner, glm::ivec2 size, const uint8_t* cover)
{
    if (_format != Format::Cover) throw std::logic_error("a texture of colours takes no cover");
    SetPart(corner, size, static_cast<const void*>(cover));
}

void Texture::SetPart(glm::ivec2 corner, glm::ivec2 size, const void* pixels)
{
    if (size.x <= 0 || size.y <= 0) return;
    if (corner.x < 0 || corner.y < 0 || corner.x + size.x > _size.x || corner.y + size.y > _size.y)
        throw std::out_of_range("a part lies outside its texture");
    // Strips still waiting would overwrite the new part, so all are sent first. Levels that halve
    // add up to less than twice the largest, so this number is enough.
    if (!_levels.empty()) {
        if (!Name()) throw std::logic_error("a large picture can't change before it is drawn");
        SendStrips(_size.x * _size.y * 2);
    }
    // Sends what was kept so far, if there is a window by now. Without one the part goes into
    // _pixels below.
    if (!_name.IsMade()) Name();
    if (_name.IsMade()) {
        glBindTexture(GL_TEXTURE_2D, _name.Get());
        // Rows lie close together. By default OpenGL takes each to begin at a multiple of 4 bytes,
        // which breaks cover of an odd width.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, size.x, size.y,
                        _format == Format::Cover ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        _needsMipmaps = _filter == Filter::Mipmaps;
        return;
    }
    // An Unfilled texture has no pixels yet and gets clear ones here; for others the size is
    // already right.
    _pixels.resize(std::size_t(_size.x) * _size.y * PixelBytes());
    std::size_t row = std::size_t(size.x) * PixelBytes();
    for (int y = 0; y < size.y; ++y)
        std::memcpy(&_pixels[(std::size_t(corner.y + y) * _size.x + corner.x) * PixelBytes()],
                    static_cast<const uint8_t*>(pixels) + y * row, row);
}

void Texture::SetRepeating(bool repeating)
{
    _isRepeating = repeating;
    if (!_name.IsMade()) return;
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    GLint edge = repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}

unsigned Texture::Name() const
{
    if (!_name.IsMade() && GpuName::CanDraw()) _levels.empty() ? Fill() : FillLevels();
    // Once a frame, however often the texture is drawn in it. For 4096x4096 that is 1398101
    // pixels, or 341 rows of the finest level; 1024x1024 gets the least, 262144.
    if (!_levels.empty() && _name.IsMade() && _frame != Clock::Frame())
        SendStrips(std::max(largePixels, _size.x * _size.y / mostFrames));
    // Put off until the texture is used, so that many parts set in a row cost only one renewal.
    if (_needsMipmaps) {
        _needsMipmaps = false;
        glBindTexture(GL_TEXTURE_2D, _name.Get());
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    return _name.Get();
}

bool Texture::AreWhole()
{
    return unfinishedFrame != Clock::Frame();
}

// Only makes room.
void Texture::FillLevels() const
{
    // In a window 1280 wide the limit is 3200: a picture 4096 wide loses its finest level and
    // starts at 2048. _size stays that of the whole picture.
    if (float(_size.x) > mostPerWindow * float(Window::Size().x)) {
        FreeInBackground(std::move(_levels.front()));
        _levels.erase(_levels.begin());
    }
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    for (std::size_t i = 0; i < _levels.size(); ++i)
        glTexImage2D(GL_TEXTURE_2D, GLint(i), GL_RGBA8, _levels[i].size.x, _levels[i].size.y, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, nullptr);
    SetLook();
}

// The coarsest level first: the finest whole one is seen.
void Texture::SendStrips(int pixels) const
{
    _frame = Clock::Frame();
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    while (pixels > 0 && !_levels.empty()) {
        const Picture& level = _levels.back();
        const GLint number = GLint(_levels.size()) - 1;
        // At least one row, so that the loop gets on even when fewer pixels are left than a row
        // has, and no more than the level still lacks.
        const int rows = std::clamp(pixels / level.size.x, 1, level.size.y - _rows);
        glTexSubImage2D(GL_TEXTURE_2D, number, 0, _rows, level.size.x, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                        &level.At(0, _rows));
        pixels -= rows * level.size.x;
        _rows += rows;
        if (_rows < level.size.y) continue;
        // Only now may this level be seen; the finer ones have room but no content yet.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, number);
        if (level.pixels.size() > largePixels) FreeInBackground(std::move(_levels.back()));
        _levels.pop_back();
        _rows = 0;
    }
    // AreWhole compares this with the current frame.
    if (!_levels.empty()) unfinishedFrame = _frame;
}

void Texture::Fill() const
{
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    bool isCover = _format == Format::Cover;
    glTexImage2D(GL_TEXTURE_2D, 0, isCover ? GL_R8 : GL_RGBA8, _size.x, _size.y, 0, isCover ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, _pixels.empty() ? nullptr : _pixels.data());
    if (isCover) {
        // Cover of 128 is thus read as 128 in all four channels, which is half transparent white.
        const GLint white[] = {GL_RED, GL_RED, GL_RED, GL_RED}; // colours are multiplied by alpha
        glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, white);
    }
    SetLook();
    _needsMipmaps = _filter == Filter::Mipmaps;
    // Swapping gives the memory back, which clear() would keep.
    std::vector<uint8_t>().swap(_pixels);
}

void Texture::SetLook() const
{
    GLint smooth = _filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    _filter == Filter::Mipmaps ? GL_LINEAR_MIPMAP_LINEAR : smooth);
    GLint edge = _isRepeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}
