#pragma once
#include "engine/drawing/Picture.h"
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <vector>

class RenderTarget;

// The game's window. Without one there is still a size to lay things out for, and nothing is drawn.
class Window {
public:
    enum class Mode {
        FullScreen = 0, // alone on the display, in a mode of its own
        Borderless = 1, // covers the display as it is
        Maximized = 2,
        Windowed = 3,
    };
    struct DisplayMode {
        glm::ivec2 size{0};
        int rate = 0; // pictures a second; 0 when unknown
        bool operator==(const DisplayMode&) const = default;
    };
    struct Settings {
        std::string title = "Zorv";
        glm::ivec2 size{1280, 720};
        bool isFitted = false; // at most as large as there is room on the display
        std::optional<glm::ivec2> place;
        Mode mode = Mode::Windowed;
        DisplayMode display; // that it takes on for FullScreen; without a size it stays as it is
        int samples = 4;     // a pixel, for smooth edges; Frame().SetSamples changes it later
    };

    static Settings Former();                   // as it was when the program ended, from the preferences
    static void Open(const Settings& settings); // throws when there is no display or no OpenGL 3.3
    static void Close();
    static bool IsOpen();
    static bool IsSeen(); // open and not minimised

    static glm::ivec2 Size(); // in drawn pixels
    static void SetSize(glm::ivec2 size);
    static glm::ivec2 WindowedSize(); // that it has, or had before it filled the display
    static glm::ivec2 Place();        // of its upper left corner on the desktop
    static void SetPlace(glm::ivec2 place);
    static float PixelsPerPoint(); // of the pointer's positions: more than 1 on a dense display
    static float Density();        // pixels an inch, or 0

    static std::vector<DisplayMode> DisplayModes(); // largest first
    static DisplayMode CurrentDisplayMode();
    static DisplayMode DesktopMode(); // that the display has while no program changes it
    static Mode CurrentMode();
    // Full screen the display takes that size and rate on, windowed the window its size.
    static void SetMode(Mode mode, const DisplayMode& display);
    static void SetVerticalSync(bool on);

    static bool Flash(bool on); // its entry in the task bar, until it gets the focus; false without a window

    static RenderTarget& Frame(); // what the window shows next
    static void Show();           // now
    static Picture Shot();        // what was drawn last; empty without a window
};
