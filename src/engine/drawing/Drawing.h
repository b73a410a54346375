#pragma once
#include "engine/base/Rect.h"
#include "engine/drawing/Picture.h"
#include <memory>
#include <string>
#include <string_view>

// An SVG file in memory, which can be rendered at any size, on any thread.
class Drawing {
public:
    explicit Drawing(std::string file);
    static Drawing Load(const std::string& path); // throws when it can't be read

    glm::vec2 Size() const { return _size; }
    // What keeps its size when the drawing is stretched, as its attribute data-border says: left, bottom, right, top.
    glm::vec4 Border() const { return _border; }
    Picture Render(glm::ivec2 pixels) const; // stretched to just this size
    // Its mask: white are the elements of the class "tinted", black the others.
    Picture RenderMask(glm::ivec2 pixels) const;

    std::size_t OrderOf(const std::string& id) const; // later elements lie above

    // One element of it alone, with what stands in it; empty when there is nothing to see.
    struct Part {
        Picture picture;
        Rect place; // in the drawing's units, from its lower left
    };
    // Renders single elements, on one thread. It keeps the drawing open: that makes the second one quick.
    class Parts {
    public:
        explicit Parts(const Drawing& drawing);
        ~Parts();
        Part Render(const std::string& id, float scale) const;
        Part RenderMask(const std::string& id, float scale) const; // empty when nothing in it is tinted

    private:
        struct Opened;
        std::unique_ptr<Opened> _opened;
    };

private:
    Picture Render(glm::ivec2 pixels, std::string_view style) const;
    std::string _file;
    glm::vec2 _size{0};
    glm::vec4 _border{0};
};
