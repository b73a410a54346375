/*
 * Steps a row through a list of values and reports the one shown to whoever set the row up.
 * SetValue and the arrows both move currentIndex and end in OnValueChanged, which writes the text
 * and calls the listener; subclasses extend that method for their own look. Init has to run first
 * because the other methods use the parts it finds. SetData stores the values but shows none of
 * them until SetValue or an arrow picks one.
 */
#include "screens/setup/MapSettingOption.h"
#include "core/objects/GameObjectUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/Tooltip.h"
#include <algorithm>

void MapSettingOption::Init()
{
    labelText = PartFinder::Get<Label>(Self(), "Container/LabelContainer/LabelText");
    valueText = PartFinder::Get<Label>(Self(), "Container/ValueText");
    icon = PartFinder::Get<Image>(Self(), "Container/Icon");
    tooltip = PartFinder::Get<Tooltip>(Self(), "Container/Tip");
    FindArrow("Container/NextButton", nextButton, &MapSettingOption::OnNextButtonClicked);
    FindArrow("Container/PrevButton", prevButton, &MapSettingOption::OnPrevButtonClicked);
    for (DepressButtonScale* arrow : {nextButton.Get(), prevButton.Get()})
        arrow->onHovered.Add(*this, [this](bool) { onHovered.Raise(*this); });
}

void MapSettingOption::FindArrow(std::string_view path, Ref<DepressButtonScale>& button, void (MapSettingOption::*go)())
{
    button = PartFinder::Get<DepressButtonScale>(Self(), path);
    // The pointer names a virtual method, so an override in a subclass is the one called.
    button->Clicked.Add(*this, [this, go] { (this->*go)(); });
}

void MapSettingOption::SetData(std::vector<OptionInfo> values, ValueChanged changed, std::string_view label,
                               std::string_view tip)
{
    // A row cloned from a hidden template may be hidden too.
    Self().SetActive(true);
    options = std::move(values);
    onValueChanged = std::move(changed);
    if (tooltip) {
        tooltip->id = tip;
        tooltip->Self().SetActive(!tip.empty());
    }
    // A row that has no label part must pass an empty label.
    if (!label.empty()) GameObjectUtil::GetOrAdd<TranslationComponent>(labelText->Self()).SetID(label);
}

void MapSettingOption::SetIcon(std::string_view sprite)
{
    icon->SetSprite(sprite);
}

void MapSettingOption::SetValue(int value, bool silent)
{
    lastIndex = currentIndex;
    currentIndex = GetOptionInfoIndex(value);
    OnValueChanged(silent);
}

const OptionInfo* MapSettingOption::GetOptionInfo(int index) const
{
    return index >= 0 && index < int(options.size()) ? &options[index] : nullptr;
}

int MapSettingOption::GetOptionInfoIndex(int value) const
{
    auto found = std::ranges::find(options, value, &OptionInfo::value);
    // -1 stands for a value that isn't offered: the text goes blank and the listener isn't called.
    return found == options.end() ? -1 : int(found - options.begin());
}

void MapSettingOption::OnValueChanged(bool silent)
{
    const OptionInfo* shown = GetOptionInfo(currentIndex);
    valueText->SetText(shown ? shown->copy->copy() : std::string_view());
    if (icon) icon->SetAlpha(shown && shown->copy == UICopy::GetBlockers(false) ? 0.45f : 1); // a rule that is off
    // Compared before the listener runs, for it may set this same row again. After a step from 1
    // to 2 such a call leaves both indices at 2, and the bounce would be lost.
    const bool isOther = currentIndex != lastIndex;
    if (shown && onValueChanged) onValueChanged(shown->value, silent);
    if (isOther) BounceText();
}

void MapSettingOption::Go(int step)
{
    // Without a visible value the loop below wouldn't end, and an empty list would divide by zero.
    if (std::ranges::none_of(options, &OptionInfo::IsVisible)) return;
    lastIndex = currentIndex;
    const int count = int(options.size());
    // With 4 visible values, 3 goes on to 0 and 0 goes back to 3. From -1 a step forward gives 0
    // and a step back gives 3.
    do currentIndex = (std::max(currentIndex, step < 0 ? 0 : -1) + step + count) % count;
    while (!options[currentIndex].IsVisible());
    GameData::audio().sfx_UiSettingsButtonToggle()->Play();
    OnValueChanged(false);
}

void MapSettingOption::SetLockState(bool locked)
{
    constexpr double fade = 0.15;
    for (DepressButtonScale* arrow : {nextButton.Get(), prevButton.Get()}) {
        arrow->SetInteractable(!locked);
        // The same state may be set again and again, so the fade runs when it differs.
        if (locked != isLocked) Tween::Alpha(GameObjectUtil::GetOrAdd<Group>(arrow->Self()), locked ? 0 : 1, fade);
    }
    isLocked = locked;
}

void MapSettingOption::SetValueColor(const glm::vec4& color)
{
    valueText->SetColor(color);
}

void MapSettingOption::BounceText()
{
    Bounce(*valueText, 1.2f, valueTextBounceTween);
}

void MapSettingOption::Bounce(Label& text, float from, Tween& tween)
{
    // An earlier bounce would pull at the same scale.
    tween.Kill();
    text.Self().SetLocalScale({from, from, 1});
    tween = Tween::Scale(text.Self(), glm::vec3(1), GameData::ani().bouncingButtons()->duration);
}

void MapSettingFilter::SetData(int value, const glm::vec4& color, const glm::vec4& otherColor,
                               const glm::vec4& outlineColor, const glm::vec4& otherOutlineColor)
{
    defaultValue = value;
    defaultColor = color;
    nonDefaultColor = otherColor;
    defaultOutlineColor = outlineColor;
    nonDefaultOutlineColor = otherOutlineColor;
}

void MapSettingFilter::OnValueChanged(bool silent)
{
    MapSettingOption::OnValueChanged(silent);
    const OptionInfo* shown = GetOptionInfo(currentIndex);
    // A value that isn't offered counts as differing from the usual one.
    const bool isDefault = shown && shown->value == defaultValue;
    SetValueColor(isDefault ? defaultColor : nonDefaultColor);
    valueText->OwnMaterial();
    TextLabelExtentions::SetFontOutlineColor(*valueText, isDefault ? defaultOutlineColor : nonDefaultOutlineColor);
    // Replaces the alpha that the base class has just set.
    icon->SetAlpha(isDefault ? 0.45f : 1);
    PartFinder::Get<Shape>(Self(), "Container")->SetStyle(isDefault ? "option" : "option-set");
}
