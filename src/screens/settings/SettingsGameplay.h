/*
 * Declares the page of match and display options and the two copies of its values that it works
 * with. InitSettings loads both from the store; widgets then change only _staged, so comparing it
 * with _known reveals the player's changes, and comparing _known with the store reveals changes
 * from elsewhere.
 */
#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "core/settings/GameEnums.h"
#include "engine/drawing/Texture.h"
#include "screens/settings/SettingsPage.h"

class GameMapPuck;
class GenericToggle;
class Group;
class Label;
class MultiSelect;
class Shape;
class Slider;

// How matches look and behave on this device, and the display. A piece of board shows what the first lines do.
class SettingsGameplay final : public SettingsPage {
public:
    // Answers for the staged mode, so it can differ from the stored one until ApplySettings.
    bool ColorblindModeEnabled() const { return _staged.colorblindMode != ColorblindMode::None; }

    void Init() override;
    void Open() override;
    void InitSettings() override { _staged = _known = Stored(); }
    bool ServerSyncedSettingsChanged() const override { return _staged != _known; }
    bool IsOutdated() const override { return _known != Stored(); }
    void ApplySettings() override;

private:
    struct Staged {
        bool endPhaseNotification, territoryNames;
        ColorblindMode colorblindMode;
        float colorblindIntensity;
        bool cameraAnimation, findLocalGames;
        // Compares each field, the float exactly, so a field added to the struct is covered by
        // both checks.
        bool operator==(const Staged&) const = default;
    };
    struct Switch;
    // Switch is incomplete here and the array has no size, so it can be looped over only after its
    // definition.
    static const Switch switches[];
    static Staged Stored();

    void ListenToSwitches();
    void ListenToDisplay();
    void ShowPreviewBoard();
    void UpdateNames(double seconds);
    void UpdatePucks();
    void UpdateColorblindSliderInteractability();
    void UpdatePalette();
    void ShowDisplay();
    void OnScreenModeMultiSelectChanged();
    void ShowResolution();

    Staged _staged{}, _known{};
    Ref<Slider> _mapUiScaleSlider, _colorblindIntensitySlider;
    Ref<Label> _mapUiScaleValueText, _colorblindIntensityHeader;
    Ref<MultiSelect> _colorblindModeMultiSelect, _screenResolutionMultiSelect, _screenTypeMultiSelect;
    std::vector<Ref<GameMapPuck>> _demoPucks;
    // At -1 nothing is kept.
    int _resolutionBefore = -1; // that was chosen when the border went
    ZorvAddressableHandle<Texture> _board;
};
