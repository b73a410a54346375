/*
 * Joins one pressable part to the OnClick event and a sound, and dresses the parts around it. Read
 * comes first: it finds the parts and stores the settings, which Created then uses to hook up the
 * press, colour the background and switch the button off if the layout asks for it. The setters
 * change single parts later; the icon, centre text and header must exist for theirs, while the
 * notification mark and the banner may be missing.
 */
#include "ui/widgets/GenericButton.h"
#include "core/objects/GameObjectUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "ui/elements/NotificationBouncer.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"

namespace {
constexpr glm::vec4 ColorBlue{0.22f, 0.65f, 0.996f, 1}, ColorRed{0.95f, 0.38f, 0.3f, 1},
    ColorGreen{0.67f, 0.87f, 0.4f, 1}, ColorGrey{0.64f, 0.64f, 0.64f, 1}, ColorGold{1, 0.78f, 0.1f, 1};

// Custom would end up as grey here, but ApplyColor returns before it asks for that one.
std::string_view ShapeOf(GenericButton::ButtonColor color)
{
    using enum GenericButton::ButtonColor;
    switch (color) {
    case Blue:
        return "blue";
    case Green:
        return "green";
    case Red:
        return "red";
    case Gold:
        return "gold";
    default:
        return "grey";
    }
}

void SetCopy(const Ref<Label>& label, std::string_view copyID)
{
    // Calls after the first reuse the same component and only change its id.
    GameObjectUtil::GetOrAdd<TranslationComponent>(label->Self()).SetID(copyID);
}
} // namespace

void GenericButton::Created()
{
    _button->Clicked.Add(*this, [this] { Click(); });
    ApplyColor();
    // Only the off state is applied: SetInteractable adds a Group to the element, which a button
    // that is on can do without.
    if (_isOff) SetInteractable(false);
}

void GenericButton::Click()
{
    const DAudio* sound = GameData::audio().Item(AudioId());
    // Turns empty if a listener destroys the button. Then the sound found beforehand is played;
    // otherwise it is looked up again, so that a listener's change is heard.
    Ref<GenericButton> self = this;
    OnClick.Raise(); // may destroy this, or give it another sound
    if (self) sound = GameData::audio().Item(AudioId());
    if (sound) sound->Play();
}

void GenericButton::TakePlaceOf(GenericButton& other)
{
    // Asked before the other is switched off, since that may cost it its selection.
    const bool hasFocus = other.Button()->IsSelected();
    Self().SetActive(true);
    other.Self().SetActive(false);
    if (hasFocus && UIManager::current) UIManager::current->hoverManager->SetFocus(this);
}

void GenericButton::SetColor(ButtonColor color)
{
    _bgColor = color;
    ApplyColor();
}

void GenericButton::ApplyColor()
{
    if (_bgColor == ButtonColor::Custom || !_bg) return;
    auto* shape = dynamic_cast<Shape*>(_bg.Get());
    // A background that isn't a drawn shape has no style to take, so it is tinted instead.
    if (!shape) return _bg->SetColor(EnumToColor(_bgColor));
    // Kept from before SetStyle, which replaces the whole style, corner included.
    float corner = shape->CornerRadius();
    shape->SetStyle(ShapeOf(_bgColor));
    ShapeStyle style = shape->Style();
    style.corner = corner; // round buttons stay round
    shape->SetStyle(style);
}

glm::vec4 GenericButton::EnumToColor(ButtonColor color)
{
    switch (color) {
    case ButtonColor::Blue:
        return ColorBlue;
    case ButtonColor::Green:
        return ColorGreen;
    case ButtonColor::Red:
        return ColorRed;
    case ButtonColor::Gold:
        return ColorGold;
    default:
        return ColorGrey;
    }
}

void GenericButton::SetTextCenterCopy(std::string_view text)
{
    _textCenter->SetText(text);
}

void GenericButton::SetTextCenterId(std::string_view copyID)
{
    SetCopy(_textCenter, copyID);
}

void GenericButton::SetTextHeaderId(std::string_view copyID)
{
    SetCopy(_textHeader, copyID);
}

void GenericButton::SetNotificationIconVisible(bool visible, float delayOverride)
{
    if (!_notificationIcon) return;
    UIExtension::SetVisible(*_notificationIcon, visible);
    if (visible) NotificationBouncer::Bounce(*_notificationIcon, delayOverride);
}

void GenericButton::SetNewBannerVisible(bool visible)
{
    if (_newBanner) UIExtension::SetVisible(*_newBanner, visible);
}

void GenericButton::SetIcon(Sprite* sprite)
{
    _icon->SetSprite(sprite);
}

void GenericButton::SetInteractable(bool interactable)
{
    _isOff = !interactable;
    _button->SetInteractable(interactable);
    // The Group fades everything under the button together, to 0.4 when it is off.
    GameObjectUtil::GetOrAdd<Group>(Self()).SetAlpha(interactable ? 1 : 0.4f);
}

void GenericButton::RemoveAllListeners()
{
    // This also removes the handler that Created added, so OnClick is no longer raised by a press
    // and no sound follows.
    _button->Clicked.Clear();
}

void GenericButton::Read(const LayoutNode& settings)
{
    _button = Self().Get<DepressButtonScale>(); // usually all parts stand on one element
    _bg = Self().Get<Shape>();
    _textCenter = Self().Get<Label>();
    using enum ButtonColor;
    settings.Read("button-color", _bgColor,
                  {{"blue", Blue}, {"green", Green}, {"red", Red}, {"grey", Grey}, {"gold", Gold}, {"custom", Custom}});
    settings.Read("sound", pressedSoundId);
    // The setting says "on" while the field says "off". Starting from true leaves a button usable
    // when its layout is silent; the result takes effect in Created.
    bool isInteractable = true;
    settings.Read("interactable", isInteractable);
    _isOff = !isInteractable;
    settings.Link("button", _button);
    settings.Link("background", _bg);
    settings.Link("icon", _icon);
    settings.Link("text-center", _textCenter);
    settings.Link("text-header", _textHeader);
    settings.Link("notification", _notificationIcon);
    settings.Link("new-banner", _newBanner);
}
