#pragma once
#include "ui/elements/UIComponent.h"

// Brings an element in whenever it is shown: it comes from a little aside, grows to its size and fades in, after a
// delay. Written on the element: Appear.delay="0.1" Appear.from="0 -40".
class Appear final : public UIComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void LateStep() override;

private:
    void Begin();

    float _delay = 0, _scale = 0.94f, _seconds = 0.42f;
    glm::vec2 _from{0};
    Fresh<bool> _isDue;
};
