#pragma once
#include "engine/base/Rect.h"
#include "engine/canvas/ShapeStyle.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphAtlas.h"
#include <array>

class Object;

// What graphics draw themselves with, in the units of their own rectangle. It keeps everything, so that a canvas on
// which nothing changes goes to the painter again as it is.
class Brush {
public:
    Brush();

    // A picture, or a part of it, stretched over the place.
    struct Shown {
        const Texture* texture = nullptr;
        glm::vec2 uvLow{0}, uvHigh{1};
        glm::vec4 color{1};
        float corner = 0;          // radius of the corners of the whole
        Rect whole;                // that the corners belong to
        bool isSilhouette = false; // its colour alone, in the picture's outline
    };
    void Picture(const Rect& place, const Shown& shown);
    // A quad of it by its four corners; where they meet, it is a triangle.
    void PictureQuad(const std::array<glm::vec2, 4>& corners, const Rect& place, const Shown& shown);
    // All of it on a quad of any form: lower left, upper left, upper right, lower right.
    void PictureOn(const std::array<glm::vec2, 4>& corners, const Shown& shown);
    void Shape(const Rect& place, const ShapeStyle& style, const glm::vec4& tint, float pressed = 0);

    struct GlyphLook {
        glm::vec4 top{1}, bottom{1};
        float edge = 0, softness = 0;     // of an outline: how far from the glyph's edge, in shares of the font size
        const Texture* fill = nullptr;    // its colours multiply
        glm::vec2 fillAt{0}, fillStep{0}; // its place at the pen, and how far it goes on for one font size
    };
    // How large the next glyphs are rendered, in pixels a unit; still ones are put on whole pixels.
    void SetText(float scale, bool isStill) { _textScale = scale, _isTextStill = isStill; }
    // The place is the pen's; the font size is in canvas units.
    void Glyph(const FontFace& face, uint32_t glyph, glm::vec2 place, float size, const GlyphLook& look);
    void Ring(const Rect& place, float corner); // around what is selected
    void Line(glm::vec2 from, glm::vec2 to, float width, const glm::vec4& color);

    // For a picture or a material that isn't final yet: draw it again in the next frame.
    void AskAgain() { _asksAgain = true; }
    void SetMaterial(const Material* material); // for the element's pictures; none is the usual one
    float PixelsPerUnit() const { return _scale * _density; }
    glm::vec2 ToCanvas(glm::vec2 point) const { return _across * point.x + _up * point.y + _origin; }

private:
    friend class CanvasDrawing;
    struct Batch {
        Painter::Look look;
        std::size_t first, count; // vertices
        Ref<const Texture> texture{};
        Ref<const ::Material> material{};
    };
    void End();           // all is drawn
    bool IsWhole() const; // none of its textures and materials is gone
    void Clear();
    void Begin(const glm::mat4& toCanvas, const glm::vec2& shift, float alpha, float grey); // the next element
    uint32_t Packed(glm::vec4 color) const;                                                 // as it is seen there
    Painter::Vertex* Quad(const Texture* texture, const Material* material);
    void Corner(Painter::Vertex& vertex, glm::vec2 place) const { vertex.position = ToCanvas(place); }

    std::vector<Painter::Vertex> _vertices;
    std::vector<Batch> _batches;
    Painter::Look _look; // clip and masks
    ::Material _material, _masking;
    const ::Material* _own = nullptr;

    glm::vec2 _across{1, 0}, _up{0, 1}, _origin{0};
    float _scale = 1, _alpha = 1, _grey = 0;
    float _density = 1; // pixels a unit of the canvas; the screen's have pixels
    bool _isUpright = true, _asksAgain = false, _isTextStill = true;
    float _textScale = 1;
};
