#pragma once
#include "engine/drawing/Texture.h"
#include <memory>
#include <vector>

// Large textures that hold many small pictures, so that what lies on one of them is drawn in one batch. A page is
// emptied when nothing on it has been used for a while.
class SpriteAtlas {
public:
    struct Page {
        std::unique_ptr<Texture> texture;
        glm::ivec2 free{0}; // where the current row goes on
        int rowHeight = 0;
        double lastUse = 0;
        int filling = 0; // counts how often it was emptied
    };
    struct Place {
        Page* page = nullptr;
        int filling = 0;
        glm::ivec2 corner{0}, size{0};
        bool IsThere() const { return page && page->filling == filling; }
    };

    // Its edge pixels are repeated around it, so that stretched sprites don't fade there. On any thread.
    static Picture WithMargin(const Picture& picture);
    Place Add(const Picture& withMargin);

private:
    Page& PageFor(glm::ivec2 size);
    std::vector<std::unique_ptr<Page>> _pages;
};
