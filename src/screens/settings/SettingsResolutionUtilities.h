#pragma once
#include "engine/drawing/Window.h"
#include <array>
#include <functional>
#include <string>
#include <vector>

// The display's resolution and the window's mode: what can be chosen, what the player has chosen, and the question
// whether a change may stay. Without an answer all is as before after ten seconds.
class SettingsResolutionUtilities {
public:
    static constexpr std::array SupportedScreenModes = {Window::Mode::FullScreen, Window::Mode::Borderless,
                                                        Window::Mode::Windowed};

    static void Init();                                                   // looks at the display; nothing is staged
    static const std::vector<Window::DisplayMode>& SupportedResolution(); // by size
    static int GetCurrentScreenModeIndex();
    static int DisplayResolutionIndex(); // what a window without a border fills
    static int WindowResolutionIndex();  // of the window when it last had a border

    static void StageNewResolution(int index);
    static void StageNewScreenMode(Window::Mode mode);
    static int NewResolutionIndex();
    static std::string NewResolutionTextForm(); // "1920x1080"
    static bool SettingChanged();

    static void TryApplyNewResolution(std::function<void()> onDone); // answers once the change stays or is undone
    static void KillTweenTimeout();

    // Of each size the highest rate, the smallest first.
    static std::vector<Window::DisplayMode> Filter(std::vector<Window::DisplayMode> modes);
};
