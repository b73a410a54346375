/*
 * Holds the program's one window, its OpenGL context and the frame that is drawn into, all in the
 * single state now. Open builds them step by step, and Close takes them down in reverse, also
 * after a failure halfway. Once opened, HearSystem runs in the input phase, takes in size and
 * focus events and lets Remember write mode and size to the preferences, from which Former makes
 * settings for the next Open. Drawing goes into Frame, which Show copies to the window. Sizes come
 * in drawn pixels or in the desktop's units, and PixelsPerPoint leads from one to the other.
 */
#include "engine/drawing/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/GpuName.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Loop.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <cstdio>
#include <epoxy/gl.h>
#include <fmt/format.h>
#include <memory>
#include <stdexcept>
#include <tuple>

namespace {
struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    // In drawn pixels. Without a window this is what Size returns and SetSize changes.
    glm::ivec2 size{1920, 1080};
    glm::ivec2 windowed{0}; // its size in that mode, in the desktop's units
    int samples = 1;
    std::unique_ptr<RenderTarget> frame;
} now;

constexpr std::string_view preferenceKey = "window";
constexpr glm::ivec2 smallestSize{320, 240}, largestSize{16384, 16384};

void ReadSize()
{
    SDL_GL_GetDrawableSize(now.window, &now.size.x, &now.size.y);
    // At least one pixel each way, so that the frame never gets an empty size.
    now.size = glm::max(now.size, 1);
}

void HearWindow(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        ReadSize();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        LifeCycle::SetFocused(true);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        LifeCycle::SetFocused(false);
        break;
    }
}

glm::ivec2 SizeOnDesktop()
{
    glm::ivec2 size{0};
    SDL_GetWindowSize(now.window, &size.x, &size.y);
    return size;
}

// The next start opens the window like this. Some desktops tell that a window was maximized after its new size, so that
// a size counts once it has stayed for a moment.
void Remember()
{
    static glm::ivec2 last{0};
    static double lastChange = 0;
    const Window::Mode mode = Window::CurrentMode();
    if (const glm::ivec2 size = SizeOnDesktop(); size != last) last = size, lastChange = Clock::Real();
    // While the window is maximized or fills the display, the last windowed size stays as it was.
    if (mode == Window::Mode::Windowed && Clock::Real() - lastChange > 0.3) now.windowed = last;
    const Window::DisplayMode display =
        mode == Window::Mode::FullScreen ? Window::CurrentDisplayMode() : Window::DisplayMode();
    const std::tuple present(mode, now.windowed, display.size, display.rate);
    // Compared with what was written last, so that the preferences are touched only after a change
    // and not in every frame.
    static auto told = decltype(present)();
    if (present == told || now.windowed.x < 1) return;
    told = present;
    // Six numbers, which Former reads in the same form; a window of 1280x720 gives "3 1280x720 0x0
    // 0".
    Preferences::Set(preferenceKey, fmt::format("{} {}x{} {}x{} {}", int(mode), now.windowed.x, now.windowed.y,
                                                display.size.x, display.size.y, display.rate));
}

// Takes only what concerns the window; keys, pointer and controllers stay in the queue for those who read them.
void HearSystem()
{
    if (!now.window) return;
    // SDL_PeepEvents only looks into the queue, so it has to be filled first.
    SDL_PumpEvents();
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_QUIT, SDL_QUIT) > 0) Loop::Quit();
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_WINDOWEVENT, SDL_WINDOWEVENT) > 0) HearWindow(event.window);
    Remember();
}

void PrepareOpenGl()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // our own frame has it
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
}

// How much the desktop draws around a window it tells once that is open.
void MakeRoomForFrame(glm::ivec2& size, glm::ivec2 room)
{
    int top, left, bottom, right;
    SDL_PumpEvents();
    // With room for 1920x1040 and borders of 1 left, right and below and 30 above, at most
    // 1918x1009 is left for the inside. If the desktop doesn't tell its borders, the size stays.
    if (SDL_GetWindowBordersSize(now.window, &top, &left, &bottom, &right) != 0) return;
    const glm::ivec2 inside = glm::min(size, room - glm::ivec2(left + right, top + bottom));
    if (inside != size) SDL_SetWindowSize(now.window, inside.x, inside.y);
    size = inside;
}

// Near things have the greater depth here: floats then tell heights apart as well far away as close by.
void SetDepthRange()
{
    // OpenGL's own range of -1 to 1 would spend the fine steps that floats have around 0 in the
    // middle of the depth. Where the extension is missing, that range stays.
    if (epoxy_has_gl_extension("GL_ARB_clip_control")) glClipControl(GL_LOWER_LEFT, GL_ZERO_TO_ONE);
    // 0 is the farthest here, so clearing to it lets everything nearer pass the test below.
    glClearDepth(0);
    glDepthFunc(GL_GEQUAL);
    glFrontFace(GL_CW);
}
} // namespace

Window::Settings Window::Former()
{
    Settings settings;
    settings.isFitted = true; // it may be another display, or a small one
    int mode = 0, rate = 0;
    glm::ivec2 size{0}, display{0};
    const std::string text = Preferences::Get(preferenceKey).value_or("");
    // Nothing stored yet, or text of another form, gives the defaults.
    if (std::sscanf(text.c_str(), "%d %dx%d %dx%d %d", &mode, &size.x, &size.y, &display.x, &display.y, &rate) != 6)
        return settings;
    // Checked before the cast, as the preferences may hold any number.
    if (mode < int(Mode::FullScreen) || mode > int(Mode::Windowed)) return settings;
    settings.mode = Mode(mode);
    settings.display = {display, rate};
    if (size.x > 0 && size.y > 0) settings.size = glm::clamp(size, smallestSize, largestSize);
    return settings;
}

void Window::Open(const Settings& settings)
{
    if (now.window) return;
    auto fail = [](const char* what) {
        // Copied before Close, whose own calls to SDL could replace the message.
        std::string reason = SDL_GetError();
        Close();
        throw std::runtime_error(std::string(what) + ": " + reason);
    };
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // the life cycle hears them
    // Without this folder there is no Wayland either, which would only complain on its own.
    if (!SDL_getenv("XDG_RUNTIME_DIR") && !SDL_getenv("SDL_VIDEODRIVER"))
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,KMSDRM,offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("There is no display");
    // Without a display SDL would draw where nobody sees it; that is only right when asked for.
    if (SDL_GetCurrentVideoDriver() == std::string("offscreen") && !SDL_getenv("SDL_VIDEODRIVER")) {
        Close();
        throw std::runtime_error("There is no display; --windowless runs without one");
    }
    PrepareOpenGl();
    SDL_Rect room{0, 0, largestSize.x, largestSize.y};
    // The usable part leaves out task bars and the like. Without a fitted size the room stays at
    // the largest one.
    if (settings.isFitted && SDL_GetNumDisplayModes(0) > 0) SDL_GetDisplayUsableBounds(0, &room);
    glm::ivec2 size = glm::min(settings.size, glm::ivec2(room.w, room.h));
    int any = SDL_WINDOWPOS_CENTERED;
    // Always opened as a plain window; another mode follows at the end, when the windowed size is
    // known.
    now.window = SDL_CreateWindow(settings.title.c_str(), settings.place ? settings.place->x : any,
                                  settings.place ? settings.place->y : any, size.x, size.y,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!now.window) fail("The window can't be opened");
    if (settings.isFitted) MakeRoomForFrame(size, {room.w, room.h});
    now.context = SDL_GL_CreateContext(now.window);
    if (!now.context) fail("OpenGL 3.3 is missing");
    now.samples = settings.samples;
    // From here on the context is there and current, which the OpenGL calls in SetDepthRange need.
    GpuName::WindowOpened();
    SetDepthRange();
    ReadSize();
    // Before SetMode, so that a window that starts full screen still has a size to go back to.
    now.windowed = size;
    if (settings.mode != Mode::Windowed)
        SetMode(settings.mode, settings.display.size.x > 0 ? settings.display : CurrentDisplayMode());

    static bool isHearing = false;
    // Joined once for the whole program: HearSystem does nothing while no window is open, and a
    // window opened later is heard by the same entry.
    if (!isHearing) Loop::Join(Phase::Input, HearSystem);
    isHearing = true;
}

void Window::Close()
{
    // The frame goes first, while the context it was made in still exists, then the context and
    // last its window.
    now.frame.reset();
    GpuName::WindowClosed();
    if (now.context) SDL_GL_DeleteContext(now.context);
    if (now.window) SDL_DestroyWindow(now.window);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    // Also puts the size back to 1920x1080, and a second Close finds nothing left to destroy.
    now = {};
}

bool Window::IsOpen()
{
    return now.window;
}

bool Window::IsSeen()
{
    return now.window && !(SDL_GetWindowFlags(now.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

glm::ivec2 Window::Size()
{
    return now.size;
}

void Window::SetSize(glm::ivec2 size)
{
    if (!now.window) {
        now.size = size;
        return;
    }
    // SDL wants the desktop's units: with 2 pixels to each, 2560x1440 becomes 1280x720.
    SDL_SetWindowSize(now.window, int(size.x / PixelsPerPoint()), int(size.y / PixelsPerPoint()));
    ReadSize();
}

glm::ivec2 Window::WindowedSize()
{
    return now.window ? glm::ivec2(glm::vec2(now.windowed) * PixelsPerPoint()) : now.size;
}

glm::ivec2 Window::Place()
{
    glm::ivec2 place{0};
    if (now.window) SDL_GetWindowPosition(now.window, &place.x, &place.y);
    return place;
}

void Window::SetPlace(glm::ivec2 place)
{
    if (now.window) SDL_SetWindowPosition(now.window, place.x, place.y);
}

float Window::PixelsPerPoint()
{
    if (!now.window) return 1;
    const int width = SizeOnDesktop().x;
    // A drawable 3840 wide in a window of 1920 gives 2. A width of 0 gives 1 instead of a division
    // by zero.
    return width ? float(now.size.x) / width : 1;
}

float Window::Density()
{
    float density = 0;
    if (!now.window || SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(now.window), &density, nullptr, nullptr) != 0)
        return 0;
    return density;
}

std::vector<Window::DisplayMode> Window::DisplayModes()
{
    std::vector<DisplayMode> modes;
    if (!now.window) return modes;
    int display = SDL_GetWindowDisplayIndex(now.window);
    for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(display, i, &mode) != 0 || mode.w <= 0) continue;
        DisplayMode found{{mode.w, mode.h}, mode.refresh_rate};
        // SDL lists modes that differ only in their pixel format separately; here they would look
        // the same.
        if (std::find(modes.begin(), modes.end(), found) == modes.end()) modes.push_back(found);
    }
    return modes;
}

Window::DisplayMode Window::CurrentDisplayMode()
{
    SDL_DisplayMode mode;
    if (!now.window || SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(now.window), &mode) != 0)
        return {now.size, 0};
    return {{mode.w, mode.h}, mode.refresh_rate};
}

Window::DisplayMode Window::DesktopMode()
{
    SDL_DisplayMode mode;
    if (!now.window || SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(now.window), &mode) != 0)
        return {now.size, 0};
    return {{mode.w, mode.h}, mode.refresh_rate};
}

Window::Mode Window::CurrentMode()
{
    unsigned flags = now.window ? SDL_GetWindowFlags(now.window) : 0;
    // This flag contains the bit of SDL_WINDOW_FULLSCREEN, so it is compared as a whole and comes
    // first; otherwise borderless would pass for full screen.
    if ((flags & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN_DESKTOP) return Mode::Borderless;
    if (flags & SDL_WINDOW_FULLSCREEN) return Mode::FullScreen;
    return flags & SDL_WINDOW_MAXIMIZED ? Mode::Maximized : Mode::Windowed;
}

void Window::SetMode(Mode mode, const DisplayMode& display)
{
    if (!now.window) return;
    // 0 leaves full screen, which has to happen before the window can be maximized or restored
    // below.
    const unsigned flags = mode == Mode::FullScreen   ? SDL_WINDOW_FULLSCREEN
                           : mode == Mode::Borderless ? SDL_WINDOW_FULLSCREEN_DESKTOP
                                                      : 0;
    if (mode == Mode::FullScreen) {
        SDL_DisplayMode asked{0, display.size.x, display.size.y, display.rate, nullptr}, nearest;
        // The display may not offer exactly what was asked for, so the closest mode is taken. It
        // is set before the switch, which then uses it.
        if (SDL_GetClosestDisplayMode(SDL_GetWindowDisplayIndex(now.window), &asked, &nearest))
            SDL_SetWindowDisplayMode(now.window, &nearest);
    }
    // A failure is only logged; the size is read again at the end, so that it fits whatever the
    // window became.
    if (SDL_SetWindowFullscreen(now.window, flags) != 0)
        Log::Warning(std::string("The display mode can't be set: ") + SDL_GetError());
    if (mode == Mode::Maximized) SDL_MaximizeWindow(now.window);
    if (mode == Mode::Windowed) {
        SDL_RestoreWindow(now.window);
        // SetSize converts with the current pixel size, which must be that of the restored window
        // and not of the full screen.
        ReadSize();
        SetSize(display.size);
        // Taken at once, without the wait in Remember.
        now.windowed = SizeOnDesktop();
    }
    ReadSize();
}

void Window::SetVerticalSync(bool on)
{
    if (now.window) SDL_GL_SetSwapInterval(on ? 1 : 0);
}

bool Window::Flash(bool on)
{
    return now.window && SDL_FlashWindow(now.window, on ? SDL_FLASH_UNTIL_FOCUSED : SDL_FLASH_CANCEL) == 0;
}

RenderTarget& Window::Frame()
{
    if (!now.frame) now.frame = std::make_unique<RenderTarget>(now.size, now.samples);
    // Follows the window at every call, so a change of size needs no other notice. The reference
    // holds until Close.
    now.frame->SetSize(now.size);
    return *now.frame;
}

void Window::Show()
{
    if (!now.window) return;
    // The frame is copied into the window's back buffer, and the swap then brings it to the
    // display.
    Frame().CopyTo(0, now.size);
    SDL_GL_SwapWindow(now.window);
}

Picture Window::Shot()
{
    Picture shot = now.window ? Frame().Read() : Picture();
    for (glm::u8vec4& pixel : shot.pixels) pixel.a = 255; // nothing shines through a window
    return shot;
}
