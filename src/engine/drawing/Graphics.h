#pragma once
#include "engine/base/Event.h"
#include <string>

class Camera;
class Painter;
class Renderer;

// Draws every frame: what the cameras see, then the interface on top.
class Graphics {
public:
    static void Init();                         // from now on, in the draw phase, as long as a window is open
    static Event<Painter&>& DrawingInterface(); // the screen's canvases draw themselves

    static void SetDrawing(bool draws); // false: frames go on without a picture

    struct Card {
        std::string name, vendor;
        int largestTexture = 0; // pixels on a side
    };
    static Card TheCard(); // nothing without a window

    static void Add(Camera& camera);
    static void Remove(Camera& camera);
    static void Add(Renderer& renderer);
    static void Remove(Renderer& renderer);

private:
    static void DrawFrame();
    static void Draw(const Camera& camera);
};
