/*
 * Declares the button that screens build on: it refers to a pressable part, its pictures and its
 * labels, and offers one set of methods to change them. Subclasses reach these parts through the
 * protected fields and may choose another sound.
 */
#pragma once
#include "ui/DepressButtonScale.h"
#include "ui/UIComponent.h"
#include <string>

class Image;
class Label;
class Sprite;

// The standard button of screens: background, icon, texts and marks around one pressable part.
class GenericButton : public UIComponent {
public:
    enum class ButtonColor { Blue = 0, Green = 1, Red = 2, Grey = 3, Gold = 4, Custom = 5 };
    static constexpr std::string_view DefaultSoundId = "sfx_UiHomeBlueButtons";

    Event<> OnClick; // before its sound

    DepressButtonScale* Button() const { return _button.Get(); }
    Image* Icon() const { return _icon.Get(); }
    // The override wins unless it is empty. Both choices are strings of the button itself, so the
    // view goes stale once that string changes or the button is gone.
    virtual std::string_view AudioId() const { return _overrideAudioId.empty() ? pressedSoundId : _overrideAudioId; }

    void SetColor(ButtonColor color);
    void ApplyColor();
    static glm::vec4 EnumToColor(ButtonColor color);
    void SetTextCenterCopy(std::string_view text);
    void SetTextCenterId(std::string_view copyID);
    void SetTextHeaderId(std::string_view copyID);
    void SetNotificationIconVisible(bool visible, float delayOverride = 0);
    void SetNewBannerVisible(bool visible);
    void SetIcon(Sprite* sprite);
    void SetInteractable(bool interactable);
    void RemoveAllListeners();

    void Created() override;

    // Each button has its own copy, which can be changed alone. The braces are needed, as a string
    // isn't made implicitly from a string_view.
    std::string pressedSoundId{DefaultSoundId};

protected:
    ButtonColor _bgColor = ButtonColor::Blue;
    std::string _overrideAudioId;
    Ref<DepressButtonScale> _button;
    Ref<Image> _bg, _icon, _notificationIcon, _newBanner;
    Ref<Label> _textCenter, _textHeader;
};
