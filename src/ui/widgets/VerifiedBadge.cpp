/*
 * Shows a badge for a user's data and opens a tooltip about that user on a click. Read links the
 * parts from the layout, Created subscribes to the button, and Initialize brings the data that
 * decides visibility, colour and whether a click has anything to tell.
 */
#include "ui/widgets/VerifiedBadge.h"
#include "engine/base/Log.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/widgets/TooltipBoxManager.h"

void VerifiedBadge::Created()
{
    // A button linked by the layout goes first. Without one, the badge's own object has to carry
    // it, as the next line uses it unchecked.
    if (!_button) _button = Self().Get<HoverButton>();
    _clicked = _button->Clicked.Add([this] { OnButtonClick(); });
}

void VerifiedBadge::Initialize(const ZorvUserVip* data)
{
    // Keeps a copy, so the caller's data may go away before the click.
    _data = data ? *data : ZorvUserVip();
    _offset = _isLarge ? 34 : 24;
    UIExtension::SetVisible(*this, _data.HasPlatform());
    using enum ZorvUserVip::FlagType;
    if (_data.HasPlatform()) UpdateIcon(_data.Flag() == VCC || _data.Flag() == VIP);
}

void VerifiedBadge::UpdateIcon(bool useBlueBadge)
{
    _icon->SetSprite(useBlueBadge ? "badge_blue" : "badge_red");
    UIExtension::SetDimensions(*_icon, _isLarge ? glm::vec2(49, 48) : glm::vec2(29, 28));
    if (_hitArea) UIExtension::SetDimensions(*_hitArea, glm::vec2(_isLarge ? 60 : 45));
}

void VerifiedBadge::OnButtonClick()
{
    if (!_data.HasPlatform()) {
        Log::Error("[VerifiedBadge] Button clicked but no data assigned or data has no platform", &Self());
        return;
    }
    Rectangle& parent = _tooltipTarget ? *_tooltipTarget : Place();
    TooltipBoxManager::ShowVerified(*this, _data, Self().Position(), parent, _offset);
}

void VerifiedBadge::Read(const LayoutNode& settings)
{
    settings.Read("large", _isLarge);
    settings.Link("button", _button);
    settings.Link("icon", _icon);
    settings.Link("hit-area", _hitArea);
}
