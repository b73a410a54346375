/*
 * Shows the mode as a large row with emblem, subtitle, pips and painted name, on top of the
 * stepping that MapSettingOption does. A change first runs through the base class, which tells the
 * listener, and then UpdateInfo dresses the row from gameModeOptions. That list runs parallel to
 * the options, so both SetData calls need the same modes in the same order.
 */
#include "screens/setup/MapSettingGameModeOption.h"
#include "data/DGameMode.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "match/GameManager.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/UIColor.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/Tooltip.h"

void MapSettingGameModeOption::Init()
{
    // The base Init isn't called, as the parts lie elsewhere here. The icon and labelText stay
    // empty, so this row can't take a SetIcon or a label in SetData.
    valueText = PartFinder::Get<Label>(Self(), "Container/middle/Mode/Title/ValueText");
    subtitleText = PartFinder::Get<Label>(Self(), "Container/middle/Mode/SubtitleText");
    tooltip = PartFinder::Get<Tooltip>(Self(), "Container/middle/Mode/Title/Tip");
    _emblem = PartFinder::Get<Image>(Self(), "Container/middle/Emblem/Icon");
    _pips = PartFinder::Get(Self(), "Container/middle/Mode/Pips");
    FindArrow("Container/NextButton", nextButton, &MapSettingOption::OnNextButtonClicked);
    FindArrow("Container/PrevButton", prevButton, &MapSettingOption::OnPrevButtonClicked);
}

void MapSettingGameModeOption::Read(const LayoutNode& settings)
{
    settings.Read("filters", isFilters);
}

void MapSettingGameModeOption::OnValueChanged(bool)
{
    // Goes first: the listener may set the game's mode, and UpdateInfo asks GameManager about it.
    // The listener hears of the change as not silent, whatever the caller passed.
    MapSettingOption::OnValueChanged(false);
    UpdateInfo();
}

void MapSettingGameModeOption::UpdateInfo()
{
    // A value that the row doesn't have gives index -1; the name goes blank and the rest keeps its
    // old look.
    if (!GetOptionInfo(currentIndex)) return;
    const GameModeOptionInfo& info = gameModeOptions[currentIndex];
    const bool isCustom = !isFilters && GameManager::IsWorldDominationCustom();
    const auto& modes = TranslationData::gameMode();
    subtitleText->SetText((isCustom ? modes.subtitle_worldDominationCustom() : info.subtitle)->copy());
    Paint(*valueText,
          isCustom ? GameData::gameMode().gameMode_worldDomination()->GetFillColor(true) : info.color->GetColor());
    // Among the filters 0 means any mode and the others stand one higher: filter value 1 is
    // eGameMode 0. Any becomes -1 and gets the globe.
    _emblem->SetSprite(EmblemOf(eGameMode(isFilters ? info.value - 1 : info.value)));
    for (int i = 0; i < _pips->ChildCount(); ++i) {
        const bool isShown = i == currentIndex;
        _pips->Child(i).Get<Shape>()->SetStyle(isShown ? "pip-on" : "pip");
        _pips->Child(i).OwnRectangle()->SetWidth(isShown ? 40 : 12);
    }
    UpdateHelp();
    BounceText();
}

void MapSettingGameModeOption::UpdateHelp()
{
    if (!tooltip) return;
    const int value = gameModeOptions[currentIndex].value;
    const DGameMode* mode =
        isFilters ? DGameMode::GetGameMode(FilterGameMode(value)) : DGameMode::GetGameMode(eGameMode(value));
    const bool isAny = isFilters && value == 0;
    tooltip->id = isAny || !mode || !mode->tooltip ? std::string() : std::string(mode->tooltip->id);
    tooltip->Self().SetActive(!isAny);
}

void MapSettingGameModeOption::BounceText()
{
    constexpr float scale = 1.05f;
    Bounce(*valueText, scale, modeTextBounceTween);
    Bounce(*subtitleText, scale, subtitleTextBounceTween);
}

void MapSettingGameModeOption::Paint(Label& title, const glm::vec4& color)
{
    const UIColor::ColorGradientInfo gradient = UIColor::GetGradient(color);
    // Starts from the present values, so that what isn't set here stays.
    FontMaterial::Values look = title.OwnMaterial().Get();
    look.topColor = gradient.highlight;
    look.bottomColor = gradient.main;
    title.OwnMaterial().Set(look);
    TextLabelExtentions::SetFontOutline(title, 0.2f, gradient.outline);
}

std::string_view MapSettingGameModeOption::EmblemOf(eGameMode mode)
{
    switch (mode) {
    case eGameMode::RapidRound:
        return "mode_rapidRound";
    case eGameMode::RapidPercentage:
        return "mode_rapidPercentage";
    case eGameMode::ZombieApocalypse:
        return "skull";
    case eGameMode::CapitalConquest:
        return "mode_capital";
    default:
        return "globe";
    }
}
