#include "engine/controls/Input.h"
#include "engine/controls/InputDevices.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include <array>
#include <deque>
#include <utility>

namespace {
struct Switch {
    bool isHeld = false, isPressed = false, isReleased = false;
    bool HasChanged() const { return isPressed || isReleased; }
};

struct State {
    std::deque<Input::Report> waiting;
    std::array<Switch, 3> buttons;
    std::array<Switch, std::size_t(KeyCode::Count)> keys;
    glm::vec2 pointer{0}, stick{0};
    bool isInside = false, isWriting = false, hasMoved = false;
    float wheel = 0, acceleration = 1;
    std::string written;
    std::vector<Input::EditKey> editKeys;
    std::vector<Input::Touch> touches;
    long long pointing = -1; // the finger that acts as the pointer
};

State& Now()
{
    static State& now = *new State;
    return now;
}

bool Writes(KeyCode key)
{
    return key <= KeyCode::Digit9 || (key >= KeyCode::Space && key <= KeyCode::Insert) || key == KeyCode::Home ||
           key == KeyCode::End || (key >= KeyCode::Plus && key <= KeyCode::BackQuote);
}

const Switch& Key(KeyCode key)
{
    static constexpr Switch none;
    if (key <= KeyCode::None || key >= KeyCode::Count || (Now().isWriting && Writes(key))) return none;
    return Now().keys[std::size_t(key)];
}

// The keys of a named button.
std::array<KeyCode, 2> KeysOf(std::string_view button)
{
    if (button == "Submit") return {KeyCode::Return, KeyCode::PadSubmit};
    if (button == "Menu") return {KeyCode::Menu, KeyCode::PadMenu};
    return {KeyCode::None, KeyCode::None};
}

void Turn(Switch& one, bool isDown)
{
    if (one.isHeld == isDown) return;
    one.isHeld = isDown;
    (isDown ? one.isPressed : one.isReleased) = true;
}

void Point(glm::vec2 place)
{
    Now().pointer = place;
    Now().isInside = true;
    Now().hasMoved = true;
}

void TakeTouch(const Input::Report& report)
{
    State& now = Now();
    auto finger = std::find_if(now.touches.begin(), now.touches.end(),
                               [&](const Input::Touch& touch) { return touch.finger == report.code; });
    using enum Input::Touch::Phase;
    if (finger == now.touches.end()) {
        if (!report.isDown) return;
        if (now.touches.empty()) now.pointing = report.code;
        now.touches.push_back({report.code, report.place, {}, Began});
    } else {
        finger->movement += report.place - finger->position;
        finger->position = report.place;
        if (!report.isDown)
            finger->phase = Ended;
        else if (finger->phase != Began)
            finger->phase = Moved;
    }
    if (report.code != now.pointing) return;
    Point(report.place);
    Turn(now.buttons[0], report.isDown);
}

void TakeKey(const Input::Report& report)
{
    State& now = Now();
    auto key = KeyCode(report.code);
    if (key <= KeyCode::None || key >= KeyCode::Count) return;
    if (report.isDown && now.isWriting)
        now.editKeys.push_back(
            {key, now.keys[std::size_t(KeyCode::Shift)].isHeld, now.keys[std::size_t(KeyCode::Control)].isHeld});
    if (!report.isRepeat) Turn(now.keys[std::size_t(key)], report.isDown);
}

void Take(Input::Report& report)
{
    State& now = Now();
    using enum Input::Report::Kind;
    switch (report.kind) {
    case PointerMoved:
        Point(report.place);
        break;
    case PointerLeft:
        now.isInside = false;
        break;
    case Button:
        Turn(now.buttons.at(report.code), report.isDown);
        break;
    case Key:
        TakeKey(report);
        break;
    case Wheel:
        now.wheel += report.place.y * 0.1f;
        break;
    case Text:
        now.written += report.text;
        break;
    case Touch:
        TakeTouch(report);
        break;
    case PadAxis:
        now.stick = report.place;
        break;
    case PadMotion:
        now.acceleration = report.place.x;
        break;
    }
}

// A frame shows each switch in one new state only, and the pointer where it was pressed: the rest waits for the next.
bool MustWait(const Input::Report& report)
{
    const State& now = Now();
    auto isChanged = [](const Switch& one) { return one.HasChanged(); };
    bool isPointerUsed = std::any_of(now.buttons.begin(), now.buttons.end(), isChanged);
    using enum Input::Report::Kind;
    switch (report.kind) {
    case PointerMoved:
    case Touch:
        return isPointerUsed;
    case Button:
        return now.buttons.at(report.code).HasChanged();
    case Key:
        return !report.isRepeat && report.code > 0 && report.code < int(KeyCode::Count) &&
               now.keys[report.code].HasChanged();
    default:
        return false;
    }
}

void BeginFrame()
{
    State& now = Now();
    for (Switch& one : now.buttons) one.isPressed = one.isReleased = false;
    for (Switch& one : now.keys) one.isPressed = one.isReleased = false;
    std::erase_if(now.touches, [](const Input::Touch& touch) { return touch.phase == Input::Touch::Phase::Ended; });
    for (Input::Touch& touch : now.touches) touch = {touch.finger, touch.position, {}, Input::Touch::Phase::Resting};
    now.wheel = 0;
    now.written.clear();
    now.editKeys.clear();
    now.hasMoved = false;

    InputDevices::Read();
    while (!now.waiting.empty() && !MustWait(now.waiting.front())) {
        Take(now.waiting.front());
        now.waiting.pop_front();
    }
    auto isPressed = [](const Switch& one) { return one.isPressed; };
    if (std::any_of(now.buttons.begin(), now.buttons.end(), isPressed) ||
        std::any_of(now.keys.begin(), now.keys.end(), isPressed))
        Input::AnythingPressed.Raise();
}
} // namespace

Event<> Input::AnythingPressed;

void Input::Init()
{
    static bool isJoined = false;
    if (std::exchange(isJoined, true)) return;
    Loop::Join(Phase::Input, BeginFrame);
    Loop::JoinReset(Reset);
}

void Input::Reset()
{
    Now() = {};
}

void Input::Send(Report report)
{
    Now().waiting.push_back(std::move(report));
}

bool Input::IsQuiet()
{
    return Now().waiting.empty();
}

glm::vec2 Input::Pointer()
{
    return Now().pointer;
}
bool Input::IsPointerInside()
{
    return Now().isInside;
}
float Input::Wheel()
{
    return Now().wheel;
}
float Input::Acceleration()
{
    return Now().acceleration;
}
bool Input::IsPressed(PointerButton button)
{
    return Now().buttons[int(button)].isPressed;
}
bool Input::IsHeld(PointerButton button)
{
    return Now().buttons[int(button)].isHeld;
}
bool Input::IsReleased(PointerButton button)
{
    return Now().buttons[int(button)].isReleased;
}
bool Input::IsPressed(KeyCode key)
{
    return Key(key).isPressed;
}
bool Input::IsHeld(KeyCode key)
{
    return Key(key).isHeld;
}
bool Input::IsReleased(KeyCode key)
{
    return Key(key).isReleased;
}

bool Input::IsPressed(std::string_view button)
{
    auto keys = KeysOf(button);
    return IsPressed(keys[0]) || IsPressed(keys[1]);
}

bool Input::IsHeld(std::string_view button)
{
    auto keys = KeysOf(button);
    return IsHeld(keys[0]) || IsHeld(keys[1]);
}

bool Input::IsReleased(std::string_view button)
{
    auto keys = KeysOf(button);
    return IsReleased(keys[0]) || IsReleased(keys[1]);
}

float Input::Axis(std::string_view name)
{
    bool isAcross = name == "Horizontal";
    if (!isAcross && name != "Vertical") return 0;
    float keys = float(IsHeld(isAcross ? KeyCode::Right : KeyCode::Up)) -
                 float(IsHeld(isAcross ? KeyCode::Left : KeyCode::Down));
    float stick = isAcross ? Now().stick.x : Now().stick.y;
    return std::clamp(keys + stick, -1.0f, 1.0f);
}

const std::vector<Input::Touch>& Input::Touches()
{
    return Now().touches;
}
const std::string& Input::Written()
{
    return Now().written;
}
const std::vector<Input::EditKey>& Input::EditKeys()
{
    return Now().editKeys;
}

void Input::SetWriting(bool writing)
{
    Now().isWriting = writing;
}
