#pragma once
#include "engine/canvas/CanvasComponent.h"
#include <span>

class Sprite;

// Lays snow along the top of an element, whatever its width.
class XmasSnow final : public CanvasComponent {
public:
    float scaleFactor = 2.2f;
    float padding = 0;
    float height = 32; // over the element's middle, in the snow's own scale

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void LateStep() override;

private:
    struct SnowSegment {
        Sprite* sprite;
        bool isMirrored;
    };
    struct Look {
        glm::vec2 size{0};
        float scaleFactor = 0, padding = 0, height = 0;
    };
    void Layout();
    void Clear();
    std::vector<SnowSegment> Choose() const;

    Ref<Object> _container;
    Fresh<Look> _last;
};
