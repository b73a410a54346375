#pragma once
#include "engine/base/Event.h"
#include "ui/elements/UIComponent.h"

class DChat;
class HoverButton;
class Image;
class Shape;

// Something to press in a panel that says something to others. Empty cells and the door to the collection are just
// this.
class GameChatItem : public UIComponent {
public:
    Event<GameChatItem&> OnClick;

    virtual void Initialize(const DChat* data, int index); // once; what it says may be none
    virtual void Enable();
    virtual void Disable(); // grey, and not to press
    void Lock();            // grey, but a press is heard: the player doesn't have it yet

    int Index() const { return _index; }
    HoverButton* Button() const { return _button.Get(); }
    const DChat* Data() const { return _data; }

protected:
    static constexpr glm::vec4 grey{87 / 255.0f, 87 / 255.0f, 87 / 255.0f, 1};

    Ref<Image> _icon; // if it has one

private:
    int _index = 0;
    Ref<HoverButton> _button;
    Ref<Shape> _background;
    const DChat* _data = nullptr;
    EventToken _clicked;
};
