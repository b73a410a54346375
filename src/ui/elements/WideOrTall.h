#pragma once
#include "ui/elements/UIComponent.h"

// A page that is laid out twice, for wide and for tall windows, and drawn smaller where it still doesn't fit. In a tall
// window everything on it moves to its TallPlace, and the page is as high as the window, at least as high as "tall"
// says: what hangs from its top and what stands on its bottom move apart.
class WideOrTall final : public CanvasComponent {
public:
    static bool IsTall(float canvasWidth) { return canvasWidth < narrow; } // unless a page says otherwise

    void Read(const LayoutNode& settings) override;
    void Enabled() override { _shownFor = glm::vec2(0); }
    void Step() override;

private:
    static constexpr float narrow = 1400;
    glm::vec2 _wide{1920, 1080}, _tall{810, 1080};
    float _below = narrow; // it is tall where the canvas is narrower
    bool _fits = true;     // otherwise size and scale are somebody else's
    bool _widens = false;  // in a tall window it is as wide as that
    bool _fills = false;   // it covers every window: what is anchored at its edges stands at those of the window
    Fresh<glm::vec2> _shownFor;
};
