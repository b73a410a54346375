#pragma once
#include "engine/Graphic.h"
#include "engine/Object.h"

// The pulsing light behind the focused control of a screen on a TV: a pale copy of its pictures, a little larger. A
// focused text turns white with an outline instead.
class HoverGlow {
public:
    void Set(Graphic* item, Graphic* extraItem);
    void Update(bool isClearCache);
    void Format(bool isExtraGlow);
    void Clear();
    void Enter();
    void Exit();

private:
    struct Slot {
        Ref<Graphic> target, built; // built: for which the copy was made
        Ref<Object> container;
        std::vector<Ref<Graphic>> sources;
    };
    void Build(Slot& slot, bool isExtraGlow);
    void Place(Slot& slot);
    void StyleText(Graphic* target);

    Slot _normal, _extra;
    Ref<Graphic> _targetFont;
    glm::vec4 _targetFontColor{1};
};
