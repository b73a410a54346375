/*
 * Finds the link under a press and its release, runs the action stored for that link's index and,
 * if autoGoto is set, hands the link's text to WebLink as an address. Both pointer and TV remote
 * end in OpenLink.
 */
#include "ui/widgets/LinkSelector.h"
#include "core/device/Platform.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/widgets/WebLink.h"

void LinkSelector::Created()
{
    Selectable::Created();
    _text = Self().Get<Label>();
    if (!Platform::isTvOS()) return;
    _hover = std::make_unique<HoverSelectable>(*this);
    _hover->scaleHover = _hover->scalePulse = 1;
}

void LinkSelector::SetLinkPressedAction(std::function<void()> onLinkPressed, int linkIndex)
{
    SetEnabled(false);
    _onLinkPressed[linkIndex] = std::move(onLinkPressed);
    SetEnabled(true);
}

void LinkSelector::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    // Only a left press that begins on a link arms the release.
    _isLinkDepressed = event.button == PointerButton::Left && _text->LinkAt(event.pixel);
}

void LinkSelector::OnPointerUp(const PointerEvent& event)
{
    Selectable::OnPointerUp(event);
    if (event.button != PointerButton::Left || !_isLinkDepressed) return;
    _isLinkDepressed = false;
    if (auto link = _text->LinkAt(event.pixel)) OpenLink(link->index);
}

void LinkSelector::OpenLink(int index)
{
    // Fetched before the action runs, because the address is still needed afterwards.
    std::vector<Label::Link> links = _text->Links();
    if (index < 0 || index >= int(links.size())) return;
    // The action may destroy this selector, so it is tested before autoGoto is read.
    Ref<LinkSelector> self = this;
    if (auto action = _onLinkPressed.find(index); action != _onLinkPressed.end()) {
        auto call = action->second; // it may set another one
        call();
    }
    if (!self || !autoGoto) return;
    // The answer can come when the selector is gone, hence the same test inside.
    WebLink::OpenUrl(links[index].text, [self](OverlayPopup::Response response) {
        if (self && response == OverlayPopup::Response::Confirm) self->OnLinkConfirmed.Raise();
    });
}

void LinkSelector::OnSubmit()
{
    // There is no pointer to choose with on a TV, so the first link is taken.
    if (Platform::isTvOS()) OpenLink(0);
}

void LinkSelector::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    if (_hover) _hover->SetFocus(true);
}

void LinkSelector::OnDeselect()
{
    Selectable::OnDeselect();
    if (_hover) _hover->SetFocus(false);
}

void LinkSelector::Read(const LayoutNode& settings)
{
    Selectable::Read(settings);
    settings.Read("opens-pages", autoGoto);
}
