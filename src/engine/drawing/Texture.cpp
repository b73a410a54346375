#include "engine/drawing/Texture.h"
#include <cstring>
#include <epoxy/gl.h>
#include <stdexcept>

Texture::Texture(Picture picture, Filter filter) : _size(picture.size), _filter(filter)
{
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
    if (_name.IsMade()) {
        glBindTexture(GL_TEXTURE_2D, _name.Get());
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, size.x, size.y,
                        _format == Format::Cover ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        _needsMipmaps = _filter == Filter::Mipmaps;
        return;
    }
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
    if (!_name.IsMade() && GpuName::CanDraw()) Fill();
    if (_needsMipmaps) {
        _needsMipmaps = false;
        glBindTexture(GL_TEXTURE_2D, _name.Get());
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    return _name.Get();
}

void Texture::Fill() const
{
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    bool isCover = _format == Format::Cover;
    glTexImage2D(GL_TEXTURE_2D, 0, isCover ? GL_R8 : GL_RGBA8, _size.x, _size.y, 0, isCover ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, _pixels.empty() ? nullptr : _pixels.data());
    if (isCover) {
        const GLint white[] = {GL_RED, GL_RED, GL_RED, GL_RED}; // colours are multiplied by alpha
        glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, white);
    }
    GLint smooth = _filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    _filter == Filter::Mipmaps ? GL_LINEAR_MIPMAP_LINEAR : smooth);
    GLint edge = _isRepeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    _needsMipmaps = _filter == Filter::Mipmaps;
    std::vector<uint8_t>().swap(_pixels);
}
