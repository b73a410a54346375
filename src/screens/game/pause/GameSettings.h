#pragma once
#include "screens/game/GameModule.h"
#include <array>

class GameCamera;
class GenericToggle;
class Slider;

// The tray with the options that can be changed during a match, and the ways to pause and to leave it. Each change is
// kept at once.
class GameSettings final : public GameModule {
public:
    void OnQuitClick();

    void Init() override;
    void Enter() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    struct Switch;
    static const Switch switches[];
    void ShowPreferences();
    void OnCameraAnimations(bool on);
    void ShowBattle(GameCamera& camera);
    void OnPauseClick();
    static std::array<bool, 3> KeptOnline();

    std::array<bool, 3> _keptOnline{}; // when the tray opened
};
