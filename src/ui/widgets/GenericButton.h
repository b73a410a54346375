#pragma once
#include "ui/elements/UIComponent.h"
#include "ui/widgets/DepressButtonScale.h"
#include <string>

class Image;
class Label;
class Sprite;

// The standard button of screens: background, icon, texts and marks around one pressable part.
class GenericButton : public UIComponent {
public:
    enum class ButtonColor { Blue = 0, Green = 1, Red = 2, Grey = 3, Gold = 4, Custom = 5 };
    static constexpr std::string_view DefaultSoundId = "sfx_UiHomeBlueButtons";
    // What layouts may choose from.
    static constexpr std::string_view SoundIds[] = {
        "sfx_UiHomeBlueButtons", "sfx_UiSmallFooterButtons", "sfx_UiBackButton",
        "sfx_UiNextButton",      "sfx_UiHomeGreenButtons",   "sfx_UiSmallButton",
    };

    Event<> OnClick; // before its sound

    DepressButtonScale* Button() const { return _button.Get(); }
    Image* Icon() const { return _icon.Get(); }
    virtual std::string_view AudioId() const { return _overrideAudioId.empty() ? pressedSoundId : _overrideAudioId; }

    void SetColor(ButtonColor color);
    void ApplyColor(); // a drawn background takes that colour's shape of the style sheet
    static glm::vec4 EnumToColor(ButtonColor color);
    void SetTextCenterCopy(std::string_view text);
    void SetTextCenterId(std::string_view copyID);
    void SetTextHeaderId(std::string_view copyID);
    void SetNotificationIconVisible(bool visible, float delayOverride = 0.75f); // it pops up after so many seconds
    void SetNewBannerVisible(bool visible);
    void SetIcon(Sprite* sprite);
    void SetInteractable(bool interactable);
    void TakePlaceOf(GenericButton& other); // and its focus: the next press undoes the last
    void RemoveAllListeners();              // of the pressable part: it does nothing any more

    void Read(const LayoutNode& settings) override;
    void Created() override;

    std::string pressedSoundId{DefaultSoundId};

protected:
    ButtonColor _bgColor = ButtonColor::Custom;
    std::string _overrideAudioId;
    Ref<DepressButtonScale> _button;
    Ref<Graphic> _bg, _notificationIcon, _newBanner;
    Ref<Image> _icon;
    Ref<Label> _textCenter, _textHeader;

private:
    void Click();
    bool _isOff = false;
};
