#pragma once
#include "engine/Event.h"

class Painter;

// Draws every frame: what the cameras see, then the interface on top.
class Graphics {
public:
    static void Init(); // from now on, in the draw phase, as long as a window is open
    static Event<Painter&>& DrawingInterface(); // the screen's canvases draw themselves
};
