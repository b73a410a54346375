/*
 * Turns an icon into a button that opens the overlay's tooltip for this object. Created prepares
 * the image and the button; a click hands this object to the overlay, tells the listeners and
 * lights the icon, which stays lit until OnCloseToolTip puts the resting sprite back.
 */
#include "ui/widgets/Tooltip.h"
#include "core/objects/GameObjectUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void Tooltip::Created()
{
    _image = GameObjectUtil::GetOrAdd<Image>(Self());
    _image->SetKeepsAspect(true);
    if (!target && Self().Parent()) target = Self().Parent()->OwnRectangle();
    // Nothing has been open yet: in this class the call only sets the resting icon, for which it
    // needs the _image fetched above.
    OnCloseToolTip();
    _button = GameObjectUtil::GetOrAdd<HoverButton>(Self());
    _button->SetTargetGraphic(_image.Get());
    _clicked = _button->Clicked.Add([this] { OnClickToolip(); });
}

void Tooltip::OnClickToolip()
{
    auto* overlay = UIManager::overlay();
    // Without an overlay the click has no effect: no event, no sound and no change of icon.
    if (!overlay) return;
    overlay->Tooltip()->Open(*this);
    OnOpened.Raise();
    if (OnClosed) overlay->Tooltip()->SetTooltipClosedCallback(OnClosed, true);
    GameData::audio().sfx_UiClickHelp()->Play();
    ShowIcon("icon_tooltip_on");
}

void Tooltip::OnCloseToolTip()
{
    ShowIcon(_useLightIcon ? "icon_tooltip_light" : "icon_tooltip_off");
}

void Tooltip::ShowIcon(std::string_view sprite)
{
    _image->SetSprite(sprite);
}

void Tooltip::Read(const LayoutNode& settings)
{
    using enum OverlayTooltip::eEdge;
    settings.Read("tip", id);
    settings.Read("light", _useLightIcon);
    settings.Link("explains", target);
    settings.Read("edge", eEdge,
                  {{"automatic", automatic},
                   {"top", top},
                   {"left", left},
                   {"bottom", bottom},
                   {"right", right},
                   {"center-from-top", centerFromTop},
                   {"center-from-bottom", centerFromBottom},
                   {"top-or-bottom", topOrBottom},
                   {"left-or-right", leftOrRight}});
}
