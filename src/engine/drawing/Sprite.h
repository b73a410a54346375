#pragma once
#include "engine/drawing/Texture.h"
#include <memory>
#include <string>
#include <string_view>

class Drawing;

// What of a sprite keeps its size when it is stretched, in canvas units.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
};

// A picture of the interface. Most are drawings (art/sprites, SVG), which are rendered at the size at which they are
// shown, in the background, and so are sharp in every window; others are cut from a texture. Library::Get<Sprite> finds
// them by name.
class Sprite : public Referable {
public:
    // The part of a texture to draw now; nothing while the first rendering is under way.
    struct Cut {
        const Texture* texture = nullptr;
        glm::vec2 uvLow{0}, uvHigh{1};
        bool isFinal = true; // otherwise a better one is under way: ask again in the next frame
    };

    Sprite(std::string name, Drawing drawing);
    // Cut from a sheet, which must live as long: lower left corner and size in pixels.
    Sprite(std::string name, const Texture& sheet, glm::vec2 corner, glm::vec2 size, SpriteBorder border = {});
    ~Sprite();

    const std::string& Name() const { return _name; }
    glm::vec2 Size() const { return _size; } // canvas units
    const SpriteBorder& Border() const { return _border; }
    Cut At(glm::vec2 pixels); // for the whole sprite shown at this size

private:
    std::string _name;
    glm::vec2 _size{0};
    SpriteBorder _border;
    Cut _cut;
    struct Rendered;
    std::shared_ptr<Rendered> _rendered; // of a drawing; a rendering that is under way keeps it too
};
