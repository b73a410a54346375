#pragma once
#include "engine/base/Event.h"
#include "ui/elements/UIComponent.h"

class Label;
class Shape;

// A light and a number: how many friends are there.
class OverlayFriendsStatus final : public UIComponent {
public:
    void Initialize(); // follows the friends from here on
    void Refresh();

private:
    Ref<Shape> _light;
    Ref<Label> _label;
    EventToken _changed;
};
