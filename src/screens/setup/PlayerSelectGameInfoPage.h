#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Group;
class Label;

// One page of what the match will be like. Pages lie on each other, and one is seen.
class PlayerSelectGameInfoPage final : public UIComponent {
public:
    // A fact with its name; "-" until it is known.
    struct GameInfo {
        std::string name;
        Ref<Object> container;
        Ref<Label> valueText;
    };

    void Init();
    void Animate(bool fadeIn, bool instant);

private:
    Ref<Group> canvasGroup;
    Tween fadeTween;
    bool isFadedIn = false;
};
