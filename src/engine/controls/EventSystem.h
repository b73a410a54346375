#pragma once
#include "engine/controls/InputEvents.h"

class Graphic;

// Brings what the pointer and the keys do to the elements of the canvases. One object is selected; it stays so while it
// is merely inactive.
class EventSystem {
public:
    static Object* Selected();
    static void Select(Object* object, Direction move = Direction::None); // none: nothing is selected
    static Event<> SelectionChanged;
    // The player steers by keys or a controller now, not by the pointer: what code selects needs a sign.
    static bool IsByKeys();

    // The topmost graphic there that takes the pointer.
    static Graphic* HitAt(glm::vec2 pixel);
    // What the pointer pressed and still holds, or none.
    static Object* Pressed();
    // False for the second of two presses at once when what the first one reached is gone, or covered: who clicks twice
    // to close something doesn't mean what lay below it.
    static bool IsPressMeant();
    // What has just been pressed stands for something else now, as a button of a row whose place the next one takes: a
    // second press at once isn't meant for that.
    static void EndPress();

    static void Init(); // takes part in every frame from now on
    static void Reset();
};
