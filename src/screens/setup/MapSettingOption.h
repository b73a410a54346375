#pragma once
#include "screens/setup/MatchOption.h"
#include "ui/elements/UIComponent.h"

class DepressButtonScale;
class Image;
class Label;
class Tooltip;

// A row of the options: a label and a value between two arrows, which go through the values round and round.
class MapSettingOption : public UIComponent {
public:
    using OptionInfo = ::OptionInfo;
    using ValueChanged = std::function<void(int value, bool silent)>;

    std::function<bool()> checkIsVisible; // of the whole row; none: always shown
    Event<MapSettingOption&> onHovered;

    virtual void Init(); // once, before anything else
    void SetData(std::vector<OptionInfo> options, ValueChanged onValueChanged, std::string_view label,
                 std::string_view tooltip);
    void SetIcon(std::string_view sprite);
    void SetValue(int value, bool silent);
    void SetLockState(bool locked); // without arrows
    void SetValueColor(const glm::vec4& color);

    bool IsVisible() const { return !checkIsVisible || checkIsVisible(); }
    int CurrentIndex() const { return currentIndex; } // -1 for a value that it doesn't have
    const OptionInfo* GetOptionInfo(int index) const;
    int GetOptionInfoIndex(int value) const;

    virtual void OnValueChanged(bool silent);
    virtual void OnNextButtonClicked() { Go(1); }
    virtual void OnPrevButtonClicked() { Go(-1); }
    virtual void BounceText();

protected:
    void Bounce(Label& text, float from, Tween& tween);
    void FindArrow(std::string_view path, Ref<DepressButtonScale>& button, void (MapSettingOption::*go)());

    Ref<Label> valueText;
    Ref<Image> icon;
    Ref<DepressButtonScale> nextButton, prevButton;
    Ref<Tooltip> tooltip;
    int currentIndex = -1, lastIndex = -1;
    std::vector<OptionInfo> options;

private:
    void Go(int step);

    Ref<Label> labelText;
    ValueChanged onValueChanged;
    bool isLocked = false;
    Tween valueTextBounceTween;
};

// The same among the filters of the games browser: a value that isn't the usual one stands out.
class MapSettingFilter final : public MapSettingOption {
public:
    using MapSettingOption::SetData;
    void SetData(int value, const glm::vec4& color, const glm::vec4& otherColor, const glm::vec4& outlineColor,
                 const glm::vec4& otherOutlineColor);
    void OnValueChanged(bool silent) override;

private:
    int defaultValue = -1;
    glm::vec4 defaultColor{1}, defaultOutlineColor{0, 0, 0, 1};
    glm::vec4 nonDefaultColor{1}, nonDefaultOutlineColor{0, 0, 0, 1};
};
