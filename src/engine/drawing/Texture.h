#pragma once
#include "engine/base/Ref.h"
#include "engine/drawing/GpuName.h"
#include "engine/drawing/Picture.h"

// A picture that is drawn with. Positions in it count from the lower left, 0 to 1. It reaches the graphics card when it
// is first drawn; its parts can change at any time. A large one with mipmaps gets there in strips, a few in each frame,
// and looks blurred until then; in a small window it stays at half its size.
class Texture : public Referable {
public:
    enum class Format {
        Colours, // as in Picture
        Cover,   // one byte a pixel: white with that alpha
    };
    enum class Filter { Nearest, Linear, Mipmaps };

    struct Unfilled {}; // until its parts are set; the others are never seen

    explicit Texture(Picture picture, Filter filter = Filter::Linear);                                  // on any thread
    explicit Texture(glm::ivec2 size, Format format = Format::Colours, Filter filter = Filter::Linear); // clear
    Texture(glm::ivec2 size, Unfilled) : _size(size) {}

    glm::ivec2 Size() const { return _size; }
    void SetPart(glm::ivec2 corner, const Picture& part);
    // Of a Cover texture: rows from the lowest up.
    void SetPart(glm::ivec2 corner, glm::ivec2 size, const uint8_t* cover);
    void SetRepeating(bool repeating); // outside 0..1 it begins again instead of holding its edge

    unsigned Name() const;  // for the drawing classes; 0 without a window
    static bool AreWhole(); // all that were drawn in this frame

private:
    friend class RenderTarget;
    void SetPart(glm::ivec2 corner, glm::ivec2 size, const void* pixels);
    void Fill() const;
    void FillLevels() const;
    void SendStrips(int pixels) const;
    void SetLook() const;
    int PixelBytes() const { return _format == Format::Cover ? 1 : 4; }

    glm::ivec2 _size;
    Format _format = Format::Colours;
    Filter _filter = Filter::Linear;
    bool _isRepeating = false;
    mutable bool _needsMipmaps = false;
    mutable std::vector<uint8_t> _pixels; // until the graphics card has them
    mutable std::vector<Picture> _levels; // or those of a large one, each half the size of the one before
    mutable int _rows = 0;                // of the last of these that the card has already
    mutable int _frame = -1;              // of the last strips
    mutable GpuName _name{GpuName::Kind::Texture};
};
