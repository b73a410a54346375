#pragma once
#include "ui/elements/UIComponent.h"

// Brings an element in whenever it is shown: it comes from a little aside, grows to its size and fades in, after a
// delay. Written on the element: Appear.delay="0.1" Appear.from="0 -40".
class Appear final : public UIComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Step() override { _isPlaced = *_isDue; }
    void LateStep() override;

private:
    void Begin();

    float _delay = 0, _scale = 0.94f, _seconds = 0.42f;
    glm::vec2 _from{0};
    Fresh<bool> _isDue, _isPlaced; // a page that is laid out for its window has had the time to do it
};
