#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/scene/Object.h"

class Label;

// The pulsing light behind the focused control of a screen on a TV: a pale copy of what it consists of, a little
// larger. A focused text turns white with an outline instead.
class HoverGlow {
public:
    void Set(Graphic* item, Graphic* extraItem);
    void Update(bool isClearCache); // cleared, both copies are made anew
    void Format(bool isExtraGlow);  // one step of the normal or of the extra copy
    void Clear();
    void Enter();
    void Exit();

private:
    struct Slot {
        const char* name;
        Ref<Graphic> target, built; // built: whose copy there is
        Ref<Object> container;
        std::vector<Ref<Graphic>> sources, copies; // none where a source has no light of its own
    };
    void Build(Slot& slot);
    void Place(Slot& slot);
    void StyleText(Label* label);
    void ShowContainers(bool visible);

    Slot _normal{"NormalGlow"}, _extra{"ExtraGlow"};
    Ref<Label> _styledText;
    glm::vec4 _textColor{1};
    bool _isEntered = false;
};
