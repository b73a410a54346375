/*
 * Keeps the selectable display modes and tries out a change of resolution or window mode. All
 * functions share the one state in now: Init fills the list and the current values, the Stage
 * functions set the new ones, and TryApplyNewResolution switches the window at once and then asks.
 * Confirming makes the new values current; refusing or letting the time run out puts the window
 * back through Former. Indices point into now.supported, so Init has to run first.
 */
#include "screens/settings/SettingsResolutionUtilities.h"
#include "data/DTranslation.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr int secondsToAnswer = 10;

struct State {
    std::vector<Window::DisplayMode> supported;
    Window::Mode currentMode = Window::Mode::Windowed, newMode = Window::Mode::Windowed;
    int currentIndex = 0, newIndex = 0;
    Tween timeout;
    int secondsLeft = 0; // to answer
} now;

// A maximized window counts as windowed, because SupportedScreenModes has no entry for it and the
// search there would end at 3, past the last index.
Window::Mode PresentMode()
{
    const Window::Mode mode = Window::CurrentMode();
    return mode == Window::Mode::Maximized ? Window::Mode::Windowed : mode;
}

// An index outside the list, such as the -1 that IndexOf gives for an empty one, yields a default
// mode instead of reading out of bounds.
Window::DisplayMode ResolutionAt(int index)
{
    return index >= 0 && index < int(now.supported.size()) ? now.supported[std::size_t(index)] : Window::DisplayMode();
}

int IndexOf(const Window::DisplayMode& wanted)
{
    const auto begin = now.supported.begin(), end = now.supported.end();
    auto found = std::find(begin, end, wanted);
    // Filter keeps one rate per size, so a display running 1920x1080 at 60 may be listed only at
    // 144. The size alone then decides; failing that, the last entry, which is the largest, is
    // taken.
    if (found == end) found = std::find_if(begin, end, [&](const auto& one) { return one.size == wanted.size; });
    return int(found == end ? now.supported.size() - 1 : std::size_t(found - begin));
}

// How the window stood before a change that may be undone.
class Former {
public:
    void Restore() const
    {
        now.newIndex = now.currentIndex;
        // A window with a border can have been dragged to a size of its own, so its remembered
        // size is used and not that of the list.
        Window::SetMode(_mode, {_mode == Window::Mode::Windowed ? _size : ResolutionAt(now.currentIndex).size,
                                ResolutionAt(now.currentIndex).rate});
        if (_mode == Window::Mode::Windowed) Window::SetPlace(_place);
    }

private:
    // Read when the object is made, so a Former must exist before the window is changed.
    Window::Mode _mode = Window::CurrentMode();
    glm::ivec2 _size = Window::Size(), _place = Window::Place();
};

const DTranslation* Question()
{
    return UICopy::Row("popup_settingsScreenChanged");
}
} // namespace

std::vector<Window::DisplayMode> SettingsResolutionUtilities::Filter(std::vector<Window::DisplayMode> modes)
{
    // Goes backwards so that erasing does not shift the entries still to be checked. Of 1080p at
    // 60, 1080p at 144 and 720p at 60, the first is dropped. Of two equal entries one stays, since
    // the other is already gone when its turn comes.
    for (std::size_t i = modes.size(); i-- > 0;) {
        const auto isAsGood = [&](const Window::DisplayMode& other) {
            return &other != &modes[i] && other.size == modes[i].size && other.rate >= modes[i].rate;
        };
        if (std::any_of(modes.begin(), modes.end(), isAsGood)) modes.erase(modes.begin() + std::ptrdiff_t(i));
    }
    std::stable_sort(modes.begin(), modes.end(), [](const auto& a, const auto& b) {
        // Widened to 64 bits so that the product cannot overflow an int.
        return int64_t(a.size.x) * a.size.y < int64_t(b.size.x) * b.size.y;
    });
    return modes;
}

// The window's own sizes can be chosen like those of the display.
void SettingsResolutionUtilities::Init()
{
    const Window::DisplayMode present{Window::Size(), Window::CurrentDisplayMode().rate};
    std::vector<Window::DisplayMode> modes = Window::DisplayModes();
    modes.push_back(present);
    modes.push_back({Window::WindowedSize(), present.rate});
    now.supported = Filter(std::move(modes));
    now.currentIndex = now.newIndex = IndexOf(present);
    now.currentMode = now.newMode = PresentMode();
}

const std::vector<Window::DisplayMode>& SettingsResolutionUtilities::SupportedResolution()
{
    return now.supported;
}

int SettingsResolutionUtilities::GetCurrentScreenModeIndex()
{
    return int(std::ranges::find(SupportedScreenModes, PresentMode()) - SupportedScreenModes.begin());
}

int SettingsResolutionUtilities::DisplayResolutionIndex()
{
    return IndexOf(Window::DesktopMode());
}

int SettingsResolutionUtilities::WindowResolutionIndex()
{
    return IndexOf({Window::WindowedSize(), Window::CurrentDisplayMode().rate});
}

void SettingsResolutionUtilities::StageNewResolution(int index)
{
    now.newIndex = index;
}

void SettingsResolutionUtilities::StageNewScreenMode(Window::Mode mode)
{
    now.newMode = mode;
}

int SettingsResolutionUtilities::NewResolutionIndex()
{
    return now.newIndex;
}

std::string SettingsResolutionUtilities::NewResolutionTextForm()
{
    const glm::ivec2 size = ResolutionAt(now.newIndex).size;
    return fmt::format("{}x{}", size.x, size.y);
}

bool SettingsResolutionUtilities::SettingChanged()
{
    return now.newIndex != now.currentIndex || now.newMode != now.currentMode;
}

void SettingsResolutionUtilities::TryApplyNewResolution(std::function<void()> onDone)
{
    const Former former;
    Window::SetMode(now.newMode, ResolutionAt(now.newIndex));
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true,
                                        [former, onDone](OverlayPopup::Response response) {
                                            KillTweenTimeout();
                                            if (response == OverlayPopup::Response::Confirm) {
                                                now.currentIndex = now.newIndex;
                                                // Takes the mode the window really has, which need
                                                // not be the staged one.
                                                now.currentMode = PresentMode();
                                            } else {
                                                former.Restore();
                                            }
                                            if (onDone) onDone();
                                        },
                                        Question(), {std::to_string(secondsToAnswer)});
    // Stops a countdown left from an earlier question before its counter is set anew.
    KillTweenTimeout();
    now.secondsLeft = secondsToAnswer;
    now.timeout = Delay(1, [former, onDone] {
        OverlayPopup& question = *UIManager::overlay()->Popup();
        // Once the popup is closed or shows another text, the countdown has nothing left to decide
        // and must not close a foreign popup.
        if (!question.IsOpen() || question.CopyID() != Question()->id) return KillTweenTimeout();
        // Counts down before showing: the first tick shows 9, the tenth reaches 0 and goes on to
        // restore the window.
        question.UpdateCopy(Question(), {std::to_string(--now.secondsLeft)});
        if (now.secondsLeft > 0) return;
        question.Close();
        former.Restore();
        if (onDone) onDone();
    });
    now.timeout.SetLoops(secondsToAnswer);
}

void SettingsResolutionUtilities::KillTweenTimeout()
{
    now.timeout.Kill();
}
