#pragma once
#include "ui/focus/HoverSelectable.h"
#include <functional>
#include <map>
#include <memory>

class Label;

// Makes the links in the text beside it pressable.
class LinkSelector final : public Selectable, public SubmitHandler {
public:
    Event<> OnLinkConfirmed; // the player agreed to leave for the page

    LinkSelector() = default;
    LinkSelector(const LinkSelector& original) : Selectable(original), autoGoto(original.autoGoto) {}

    bool autoGoto = false; // the visible text of a link is an address, which is opened after a question
    void SetLinkPressedAction(std::function<void()> onLinkPressed, int linkIndex); // in place of the former one
    void OpenLink(int index);

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnSubmit() override;

private:
    Ref<Label> _text;
    std::map<int, std::function<void()>> _onLinkPressed;
    bool _isLinkDepressed = false;
    std::unique_ptr<HoverSelectable> _hover; // on TVs
};
