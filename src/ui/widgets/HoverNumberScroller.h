#pragma once
#include "ui/focus/HoverSelectable.h"
#include <functional>
#include <memory>

class NumberScroller;

// Lets arrows and sticks turn the number wheel above it: the longer they are held, the faster.
class HoverNumberScroller final : public Selectable {
public:
    HoverNumberScroller() = default;
    HoverNumberScroller(const HoverNumberScroller& original) : Selectable(original), _focusScale(original._focusScale)
    {
    }

    class NumberScroller* NumberScroller();
    std::function<void()> OnMoveDownCall;       // instead of moving on
    bool selected() const { return _selected; } // on TVs
    bool hovered() const { return _hovered; }
    float scrollSpeed() const { return _scrollSpeed; } // units a second

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Step() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnMove(Direction direction) override;

private:
    bool IsAtEnd(float way);

    Ref<class NumberScroller> _numberScroller;
    std::unique_ptr<HoverSelectable> _hover;
    float _focusScale = 1.18f; // the wheel cuts off what grows beyond it
    Fresh<bool> _selected, _hovered;
    Fresh<float> _selectedDuration;
    float _scrollSpeed = 0;
};
