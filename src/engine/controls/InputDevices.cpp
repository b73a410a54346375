/*
 * Drains SDL's queue of input events and turns them one by one, in their order, into reports for
 * Input::Send. Read is the way in: it sets up controllers on its first run with an open window,
 * then hands what it takes from the queue to the local Send, which translates by event type.
 * Positions go out in pixels counted from the lower left. Only the stick's last position and
 * whether the mouse was inside last survive from one call to the next.
 */
#include "engine/controls/InputDevices.h"
#include "engine/controls/Input.h"
#include "engine/drawing/Window.h"
#include <SDL2/SDL.h>
#include <cmath>
#include <glm/gtc/type_ptr.hpp>

namespace {
using Kind = Input::Report::Kind;

// SDL counts points from the upper left; pixels lie denser on some displays.
glm::vec2 ToPixels(float x, float y)
{
    // Scaled first, then flipped against the height in pixels: at 2 pixels a point and a height of
    // 1000, the point (10, 20) becomes (20, 960).
    float dense = Window::PixelsPerPoint();
    return {x * dense, float(Window::Size().y) - y * dense};
}

// Goes by the symbol that the keyboard layout gives, not by the place of the key. Whatever has no
// counterpart becomes None and is still reported.
KeyCode KeyOf(SDL_Keycode key)
{
    // The three ranges count on both enumerations running on without gaps: SDLK_c lies 2 after
    // SDLK_a and so becomes KeyCode::A + 2. Reordering KeyCode inside a range would mix up keys.
    if (key >= SDLK_a && key <= SDLK_z) return KeyCode(int(KeyCode::A) + key - SDLK_a);
    if (key >= SDLK_0 && key <= SDLK_9) return KeyCode(int(KeyCode::Digit0) + key - SDLK_0);
    if (key >= SDLK_F1 && key <= SDLK_F12) return KeyCode(int(KeyCode::F1) + key - SDLK_F1);
    switch (key) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        return KeyCode::Escape;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return KeyCode::Return;
    case SDLK_TAB:
        return KeyCode::Tab;
    case SDLK_SPACE:
        return KeyCode::Space;
    case SDLK_BACKSPACE:
        return KeyCode::Backspace;
    case SDLK_DELETE:
        return KeyCode::Delete;
    case SDLK_INSERT:
        return KeyCode::Insert;
    case SDLK_LEFT:
        return KeyCode::Left;
    case SDLK_RIGHT:
        return KeyCode::Right;
    case SDLK_UP:
        return KeyCode::Up;
    case SDLK_DOWN:
        return KeyCode::Down;
    case SDLK_HOME:
        return KeyCode::Home;
    case SDLK_END:
        return KeyCode::End;
    case SDLK_PAGEUP:
        return KeyCode::PageUp;
    case SDLK_PAGEDOWN:
        return KeyCode::PageDown;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
        return KeyCode::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
        return KeyCode::Control;
    case SDLK_LALT:
    case SDLK_RALT:
        return KeyCode::Alt;
    case SDLK_LGUI:
    case SDLK_RGUI:
        return KeyCode::Command;
    case SDLK_PLUS:
    case SDLK_KP_PLUS:
        return KeyCode::Plus;
    case SDLK_MINUS:
    case SDLK_KP_MINUS:
        return KeyCode::Minus;
    case SDLK_COMMA:
        return KeyCode::Comma;
    case SDLK_PERIOD:
        return KeyCode::Period;
    case SDLK_SLASH:
        return KeyCode::Slash;
    case SDLK_BACKQUOTE:
        return KeyCode::BackQuote;
    case SDLK_MENU:
    case SDLK_APPLICATION:
        return KeyCode::Menu;
    default:
        return KeyCode::None;
    }
}

// Pad buttons travel as keys. The directions and B share their codes with the keyboard, so Input
// can't tell the two apart; A and Start have codes of their own.
KeyCode KeyOfPad(int button)
{
    switch (button) {
    case SDL_CONTROLLER_BUTTON_A:
        return KeyCode::PadSubmit;
    case SDL_CONTROLLER_BUTTON_B:
        return KeyCode::Escape;
    case SDL_CONTROLLER_BUTTON_START:
        return KeyCode::PadMenu;
    case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
        return KeyCode::Left;
    case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
        return KeyCode::Right;
    case SDL_CONTROLLER_BUTTON_DPAD_UP:
        return KeyCode::Up;
    case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
        return KeyCode::Down;
    default:
        return KeyCode::None;
    }
}

void SendStick(const SDL_ControllerAxisEvent& moved)
{
    // SDL reports one axis at a time, so the other one is remembered here. All controllers share
    // this one stick.
    static glm::vec2 stick(0);
    float way = float(moved.value) / 32767;
    // Rest zone against a stick that doesn't quite return: 6553 gives 0, 6554 gives just over 0.2.
    // What lies beyond isn't stretched, so the value jumps there.
    if (std::abs(way) < 0.2f) way = 0;
    if (moved.axis == SDL_CONTROLLER_AXIS_LEFTX)
        stick.x = way;
    else if (moved.axis == SDL_CONTROLLER_AXIS_LEFTY)
        stick.y = -way;
    else
        return;
    Input::Send({Kind::PadAxis, stick});
}

void SendButton(const SDL_MouseButtonEvent& button)
{
    int code = button.button == SDL_BUTTON_LEFT     ? 0
               : button.button == SDL_BUTTON_RIGHT  ? 1
               : button.button == SDL_BUTTON_MIDDLE ? 2
                                                    : -1;
    if (code < 0) return;
    // The button's report carries no position, so the pointer is brought to the place of the click
    // first.
    Input::Send({Kind::PointerMoved, ToPixels(float(button.x), float(button.y))});
    Input::Send({Kind::Button, {}, code, button.state == SDL_PRESSED});
}

void Send(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
        Input::Send({Kind::PointerMoved, ToPixels(float(event.motion.x), float(event.motion.y))});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        SendButton(event.button);
        break;
    case SDL_MOUSEWHEEL:
        Input::Send({Kind::Wheel, {event.wheel.preciseX, event.wheel.preciseY}});
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        Input::Send(
            {Kind::Key, {}, int(KeyOf(event.key.keysym.sym)), event.type == SDL_KEYDOWN, event.key.repeat != 0});
        break;
    case SDL_TEXTINPUT:
        Input::Send({Kind::Text, {}, 0, false, false, event.text.text});
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        glm::vec2 size(Window::Size());
        // Fingers come as fractions of the window from its upper left, so no density is needed:
        // (0.25, 0.25) in 1920 x 1080 becomes (480, 810).
        glm::vec2 place(event.tfinger.x * size.x, (1 - event.tfinger.y) * size.y);
        Input::Send({Kind::Touch, place, int(event.tfinger.fingerId), event.type != SDL_FINGERUP});
        break;
    }
    case SDL_CONTROLLERDEVICEADDED: // not every one feels how it is moved
        // Here "which" is a device index; on removal it is an instance id, hence the different
        // lookup there. Without opening it, SDL sends no events of the controller.
        SDL_GameControllerSetSensorEnabled(SDL_GameControllerOpen(event.cdevice.which), SDL_SENSOR_ACCEL, SDL_TRUE);
        break;
    case SDL_CONTROLLERSENSORUPDATE:
        if (event.csensor.sensor != SDL_SENSOR_ACCEL) break;
        // Strength without direction, in multiples of gravity: a pad lying still gives about 1,
        // not 0.
        Input::Send({Kind::PadMotion, {glm::length(glm::make_vec3(event.csensor.data)) / SDL_STANDARD_GRAVITY, 0}});
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        Input::Send({Kind::Key, {}, int(KeyOfPad(event.cbutton.button)), event.type == SDL_CONTROLLERBUTTONDOWN});
        break;
    case SDL_CONTROLLERAXISMOTION:
        SendStick(event.caxis);
        break;
    }
}
} // namespace

void InputDevices::Read()
{
    if (!Window::IsOpen()) return;
    static bool isReady = [] {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // Input itself makes the first finger the pointer
        return SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
    }();
    (void)isReady; // without controllers the rest still works
    // SDL_PeepEvents only takes what is queued already, so the queue has to be filled before.
    SDL_PumpEvents();
    // The range from SDL_KEYDOWN to SDL_MULTIGESTURE leaves window and quit events in the queue
    // for whoever handles those.
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_KEYDOWN, SDL_MULTIGESTURE) > 0) Send(event);
    // Reported once on the way out, and after the queue is drained, so that the last movements
    // come before it.
    static bool wasInside = false;
    bool isInside = SDL_GetMouseFocus() != nullptr;
    if (wasInside && !isInside) Input::Send({Kind::PointerLeft});
    wasInside = isInside;
}
