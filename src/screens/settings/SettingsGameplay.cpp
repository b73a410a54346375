/*
 * Connects the match and display options to their widgets and shows their effect on a small
 * preview. Most values wait in _staged until ApplySettings, while the board scale and the switches
 * with a setter are stored at once, and display choices are staged in SettingsResolutionUtilities.
 * Init finds the widgets and adds the listeners; Open then fills them from _staged, so
 * InitSettings has to run before Open. The previews of names and colours read _staged too, which
 * is why they change before anything is stored.
 */
#include "screens/settings/SettingsGameplay.h"
#include "assets/ZorvAddressable.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Slider.h"
#include "map/GameMapPuck.h"
#include "match/players/GamePlayerColor.h"
#include "screens/QualitySettings.h"
#include "screens/settings/SettingsResolutionUtilities.h"
#include "ui/elements/UICopy.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/MultiSelect.h"

// A switch, by the path of its line. It changes a staged value, or one that is stored at once.
struct SettingsGameplay::Switch {
    const char* line;
    // When this is set, get and set are null and must not be called; when it is null, both must be
    // there.
    bool Staged::* staged;
    bool (*get)();
    void (*set)(bool on);
};

// Each row fills either the staged member or the pair of functions. The array has static storage,
// so the handlers made in ListenToSwitches can keep a reference to a row.
const SettingsGameplay::Switch SettingsGameplay::switches[] = {
    {"battle/advisor", nullptr, [] { return ::Settings::AIAdvisor(); }, [](bool on) { ::Settings::SetAIAdvisor(on); }},
    {"battle/phases", nullptr, [] { return ::Settings::PhaseIndicator(); },
     [](bool on) { ::Settings::SetPhaseIndicator(on); }},
    {"battle/hints", nullptr, [] { return ::Settings::TurnInfoNotifications(); },
     [](bool on) { ::Settings::SetTurnInfoNotifications(on); }},
    {"battle/vibration", nullptr, [] { return ::Settings::turnVibration(); },
     [](bool on) { ::Settings::SetTurnVibration(on); }},
    {"battle/battery", nullptr, [] { return ::Settings::BatterySavingMode(); },
     [](bool on) {
         ::Settings::SetBatterySavingMode(on);
         // Comes after the setter, so that the update can already read the new mode.
         QualitySettings::Update();
     }},
    {"battle/confirm", &Staged::endPhaseNotification, nullptr, nullptr},
    {"battle/camera", &Staged::cameraAnimation, nullptr, nullptr},
    {"battle/local", &Staged::findLocalGames, nullptr, nullptr},
    {"map/names", &Staged::territoryNames, nullptr, nullptr},
};

namespace {
// The second string is built from the first, so the two must keep this order.
const std::string content = "all/scroller/content/", lines = content + "right/";

std::string LineOf(const char* line)
{
    // For example, "map/names" becomes "all/scroller/content/map/names", while "battle/hints"
    // becomes "all/scroller/content/right/battle/hints".
    return std::string_view(line).starts_with("map/") ? content + line : lines + line;
}
} // namespace

SettingsGameplay::Staged SettingsGameplay::Stored()
{
    // The values are matched to the fields of Staged by position. Two neighbouring bools in the
    // wrong order would still compile, so a new field has to be added at the same place in both.
    return {::Settings::confirmEndPhase(), ::Settings::territoryNames(),   ::Settings::colorblindMode(),
            Zorv::ColorblindIntensity(),   ::Settings::CameraAnimations(), Zorv::DiscoverGames()};
}

// Writes all six staged fields, changed or not. A field added to Staged needs its line here, or
// the player's change is lost.
void SettingsGameplay::ApplySettings()
{
    ::Settings::SetConfirmEndPhase(_staged.endPhaseNotification);
    ::Settings::SetTerritoryNames(_staged.territoryNames);
    ::Settings::SetColorblindMode(_staged.colorblindMode);
    Zorv::SetColorblindIntensity(_staged.colorblindIntensity);
    ::Settings::SetCameraAnimations(_staged.cameraAnimation);
    Zorv::SetDiscoverGames(_staged.findLocalGames);
}

// Adds listeners without removing earlier ones, so a second call would make each handler run
// twice.
void SettingsGameplay::Init()
{
    _mapUiScaleSlider = Get<Slider>(content + "map/size/bar");
    _mapUiScaleValueText = Get<Label>(content + "map/size/value");
    _colorblindModeMultiSelect = Get<MultiSelect>(content + "map/colors/stepper");
    _colorblindIntensitySlider = Get<Slider>(content + "map/palette/bar");
    _colorblindIntensityHeader = Get<Label>(content + "map/palette/title");
    _screenResolutionMultiSelect = Get<MultiSelect>(lines + "display/resolution/stepper");
    _screenTypeMultiSelect = Get<MultiSelect>(lines + "display/mode/stepper");
    // Pucks that are inactive at this moment are collected as well, so they get their names and
    // sizes like the others.
    for (GameMapPuck* puck : Get(content + "map/preview")->GetBelow<GameMapPuck>(Inactive::Include))
        _demoPucks.emplace_back(*puck);

    ListenToSwitches();
    ListenToDisplay();
    _mapUiScaleSlider->ValueChanged.Add(*this, [this](float value) {
        ::Settings::SetUIScale(value);
        // UpdatePucks reads the scale back from the stored settings, so it has to follow the
        // setter.
        UpdatePucks();
    });
    _colorblindModeMultiSelect->OnPressed.Add(*this, [this](int) {
        // The step is cast straight to the enum, so the steps must follow the numbering of
        // ColorblindMode.
        _staged.colorblindMode = ColorblindMode(_colorblindModeMultiSelect->CurrentValue());
        _colorblindModeMultiSelect->SetCurrentText(*UICopy::GetColorblindMode(_staged.colorblindMode));
        UpdateColorblindSliderInteractability();
    });
    // Changes the swatches while the slider moves; the stored intensity stays as it was until
    // ApplySettings.
    _colorblindIntensitySlider->ValueChanged.Add(*this, [this](float value) {
        _staged.colorblindIntensity = value;
        UpdatePalette();
    });
}

void SettingsGameplay::ListenToSwitches()
{
    for (const Switch& one : switches)
        Get<GenericToggle>(LineOf(one.line) + "/switch")->OnToggled.Add(*this, [this, &one](bool on) {
            // A row without a staged member is stored here and is done. The lines below would
            // otherwise use a null member pointer.
            if (!one.staged) return one.set(on);
            _staged.*one.staged = on;
            // The territory names are the one switch that the preview shows, so they fade to their
            // new state in 0.15 seconds.
            if (one.staged == &Staged::territoryNames) UpdateNames(0.15);
        });
    Get(lines + "battle/vibration")->SetActive(Platform::SupportsVibration());
    Get(lines + "battle/battery")
        ->SetActive(!Platform::isSteam() && !Platform::isFacebookCloud() && !Platform::isTvOS());
    // Open fills the display widgets under the same condition. Change both together, or the lines
    // show up without values.
    Get(lines + "display")->SetActive(Platform::isStandalone() && !Platform::isFacebookCloud());
}

void SettingsGameplay::Open()
{
    // Staged rows show what the player has chosen so far, the others what is stored now.
    for (const Switch& one : switches)
        Get<GenericToggle>(LineOf(one.line) + "/switch")->SetOn(one.staged ? _staged.*one.staged : one.get());
    _mapUiScaleSlider->SetValueSilently(::Settings::UIScale());
    _colorblindModeMultiSelect->Setup(_staged.colorblindMode,
                                      UICopy::GetColorblindMode(_staged.colorblindMode)->copy());
    _colorblindIntensitySlider->SetValueSilently(_staged.colorblindIntensity);
    ShowPreviewBoard();
    UpdateColorblindSliderInteractability();
    if (Platform::isStandalone() && !Platform::isFacebookCloud()) ShowDisplay();
}

// The piece of board

void SettingsGameplay::ShowPreviewBoard()
{
    // Open runs at every showing, but the picture is requested only while the handle is not yet
    // valid.
    if (!_board.IsValid()) {
        _board = ZorvAddressable::Load<Texture>(std::string(GameData::map().classic()->Custom()->thumbnail));
        _board.AddLoadListener(
            [this](Texture* picture) { Get<Image>(content + "map/preview/window/board")->SetTexture(picture); });
    }
    // The name of a puck's object in the layout is the key to the territory's text, so renaming
    // the object changes what it shows.
    for (const auto& puck : _demoPucks)
        Get<Label>(puck->Self(), "name")->SetText(TranslationData::territory().Text(puck->Self().Name()));
    // Zero seconds sets the names at once, so the page doesn't open with a fade.
    UpdateNames(0);
    UpdatePucks();
}

void SettingsGameplay::UpdateNames(double seconds)
{
    const float alpha = _staged.territoryNames ? 1 : 0;
    for (const auto& puck : _demoPucks) {
        Label& name = *Get<Label>(puck->Self(), "name");
        // A fade that is still running would go on writing its own alpha over the new one, for
        // instance when the switch is flipped twice quickly.
        Tween::KillAll(name.Self());
        if (seconds > 0)
            Tween::Alpha(name, alpha, seconds);
        else
            name.SetAlpha(alpha);
    }
}

// They are as large as those of a match.
void SettingsGameplay::UpdatePucks()
{
    // A scale of 0.5 gives a factor of 0.85, hence a font size of 32.3 and a background scale of
    // 0.765. The label adds its own 0.5 and shows 100%; a scale of 0 shows 50%.
    const float scale = ::Settings::UIScale(), factor = scale * 0.6f + 0.55f;
    for (const auto& puck : _demoPucks) {
        puck->SetUnitsFontSize(factor * 38);
        puck->Background().Self().SetLocalScale(glm::vec3(factor * 0.9f));
    }
    _mapUiScaleValueText->SetText(IntUtil::ToString(Maths::RoundToEven((scale + 0.5f) * 100)) + "%");
}

// Colours that everybody can tell apart

void SettingsGameplay::UpdateColorblindSliderInteractability()
{
    // With the mode at None the slider is locked and greyed, but the staged intensity keeps its
    // value for when a mode is chosen again.
    const bool isOn = ColorblindModeEnabled();
    _colorblindIntensitySlider->SetInteractable(isOn);
    _colorblindIntensitySlider->Place().FirstGraphic()->SetFaded(isOn ? 0 : 1);
    _colorblindIntensityHeader->SetColor(glm::vec4(glm::vec3(isOn ? 0.92f : 0.5f), 1));
    // The mode changes the colours too, so callers that have staged a new mode need no palette
    // update of their own.
    UpdatePalette();
}

void SettingsGameplay::UpdatePalette()
{
    // A swatch's place among the children is its seat number, so the order in the layout decides
    // which colour it shows.
    Object& swatches = *Get(content + "map/palette/seats");
    for (int seat = 0; seat < swatches.ChildCount(); ++seat)
        swatches.Child(seat).Get<Image>()->SetColor(
            GamePlayerColor::OfSeat(seat, _staged.colorblindMode, _staged.colorblindIntensity));
}

// The display

void SettingsGameplay::ListenToDisplay()
{
    _screenResolutionMultiSelect->OnPressed.Add(*this, [this](int) {
        // Only stages the choice; ShowResolution then reads it back from there, so this order
        // matters.
        SettingsResolutionUtilities::StageNewResolution(_screenResolutionMultiSelect->CurrentValue());
        ShowResolution();
    });
    _screenTypeMultiSelect->OnPressed.Add(*this, [this](int) { OnScreenModeMultiSelectChanged(); });
}

void SettingsGameplay::ShowDisplay()
{
    // Has to come before the lines below, which read the modes and resolutions from there.
    SettingsResolutionUtilities::Init();
    // Forgets a resolution kept from an earlier showing, which would otherwise be restored at the
    // next change to a bordered mode.
    _resolutionBefore = -1;
    // The text is left empty because OnScreenModeMultiSelectChanged fills it in right after.
    _screenTypeMultiSelect->Setup(SettingsResolutionUtilities::GetCurrentScreenModeIndex(),
                                  int(SettingsResolutionUtilities::SupportedScreenModes.size()), "");
    OnScreenModeMultiSelectChanged();
}

// Without a border the window fills the display as it is; with one it gets its former size back.
void SettingsGameplay::OnScreenModeMultiSelectChanged()
{
    // The stepper counts places in SupportedScreenModes, not enum values, so Setup must have been
    // given the size of that same list.
    const Window::Mode mode =
        SettingsResolutionUtilities::SupportedScreenModes[std::size_t(_screenTypeMultiSelect->CurrentValue())];
    SettingsResolutionUtilities::StageNewScreenMode(mode);
    _screenTypeMultiSelect->SetCurrentText(*UICopy::GetFullscreenMode(mode));
    // The resolution can't be chosen in borderless mode, nor on macOS in any mode but windowed.
    const bool isFixed = mode == Window::Mode::Borderless || (Platform::isOSX() && mode != Window::Mode::Windowed);
    // Keeps the choice only on the way into a fixed mode. Going from one fixed mode to another
    // finds it already kept; keeping again would replace the player's choice with the forced one.
    if (isFixed && _resolutionBefore < 0) {
        _resolutionBefore = SettingsResolutionUtilities::NewResolutionIndex();
        // macOS takes the last entry of the supported list, other platforms the entry of the
        // display.
        SettingsResolutionUtilities::StageNewResolution(
            Platform::isOSX() ? int(SettingsResolutionUtilities::SupportedResolution().size()) - 1
                              : SettingsResolutionUtilities::DisplayResolutionIndex());
    } else if (!isFixed && _resolutionBefore >= 0) {
        // Gives the kept index back and clears it in one step. With index 3 chosen, borderless
        // keeps 3 and stages the display's index; windowed then stages 3 and sets the field to -1.
        SettingsResolutionUtilities::StageNewResolution(std::exchange(_resolutionBefore, -1));
    }
    // Compares with the mode in use, not with the step before, so opening the page in a window
    // doesn't touch its resolution.
    const bool isNew =
        SettingsResolutionUtilities::GetCurrentScreenModeIndex() != _screenTypeMultiSelect->CurrentValue();
    // A new window as large as the display gets the window resolution instead. The check follows
    // the restoring above, because the restored index may be the display's own.
    if (isNew && mode == Window::Mode::Windowed &&
        SettingsResolutionUtilities::NewResolutionIndex() == SettingsResolutionUtilities::DisplayResolutionIndex())
        SettingsResolutionUtilities::StageNewResolution(SettingsResolutionUtilities::WindowResolutionIndex());
    _screenResolutionMultiSelect->SetInteractable(!isFixed);
    ShowResolution();
}

void SettingsGameplay::ShowResolution()
{
    // Sets the stepper up afresh each time, because the staged index can also change through the
    // screen mode, without a press on this stepper.
    _screenResolutionMultiSelect->Setup(SettingsResolutionUtilities::NewResolutionIndex(),
                                        int(SettingsResolutionUtilities::SupportedResolution().size()),
                                        SettingsResolutionUtilities::NewResolutionTextForm());
}
