#pragma once
#include "engine/drawing/Texture.h"

class Image;
class Object;

// The darkness that lies behind trays, dialogs and changes of the screen.
class Backdrop {
public:
    static const Texture& White();
    static const Texture& Vignette(); // lighter in the middle
    // A clear black image all over the parent and a little beyond, below everything else on it; switched off.
    static Image& Add(Object& parent);
};
