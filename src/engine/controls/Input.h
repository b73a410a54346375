#pragma once
#include "engine/base/Event.h"
#include "engine/controls/KeyCode.h"
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

enum class PointerButton { Left, Right, Middle };

// The pointer, the keys and the controllers as they stand in this frame. Anybody can read a press in its frame, and it
// still becomes a click.
class Input {
public:
    // In drawn pixels, from the lower left.
    static glm::vec2 Pointer();
    static bool IsPointerInside(); // the window
    static float Wheel();          // 0.1 a notch, upward

    // Pressed and released hold for one whole frame, held for those between as well.
    static bool IsPressed(PointerButton button);
    static bool IsHeld(PointerButton button);
    static bool IsReleased(PointerButton button);
    static bool IsPressed(KeyCode key);
    static bool IsHeld(KeyCode key);
    static bool IsReleased(KeyCode key);

    // "Submit" and "Menu", "Horizontal" and "Vertical" (-1 to 1): from keyboard and controllers alike.
    static bool IsPressed(std::string_view button);
    static bool IsHeld(std::string_view button);
    static bool IsReleased(std::string_view button);
    static float Axis(std::string_view name);

    // How strongly the controller in the player's hand is moved, in g: about 1 at rest.
    static float Acceleration();

    struct Touch {
        enum class Phase { Began, Moved, Resting, Ended };
        long long finger;
        glm::vec2 position, movement;
        Phase phase;
    };
    static const std::vector<Touch>& Touches(); // the first finger also acts as the pointer

    static Event<> AnythingPressed;

    // While a text is written, keys that write are not reported, but Tab, Return, Escape and the arrows are.
    static void SetWriting(bool writing);
    static const std::string& Written(); // in this frame
    // The keys that edit a text reach whoever writes, repeated while they are held: Backspace, Left, Control+A…
    struct EditKey {
        KeyCode key;
        bool withShift, withControl;
    };
    static const std::vector<EditKey>& EditKeys();

    // One thing that a device reports. Tests and scripts send them too, and they go the same way.
    struct Report {
        enum class Kind { PointerMoved, PointerLeft, Button, Key, Wheel, Text, Touch, PadAxis, PadMotion };
        Kind kind;
        glm::vec2 place{0}; // pixels; or how far the wheel or the stick went; or x: g of a controller
        int code = 0;       // button, key or finger
        bool isDown = false;
        bool isRepeat = false;
        std::string text{};
    };
    static void Send(Report report);
    static bool IsQuiet(); // nothing is waiting to be read

    static void Init(); // reads the devices in every frame from now on
    static void Reset();
};
