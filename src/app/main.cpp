/*
 * Runs the demo scene for six steps, saves a picture of the window and prints the seconds passed
 * after each stage.
 */
#include "app/DemoScene.h"
#include "engine/Clock.h"
#include "engine/Graphics.h"
#include "engine/Loop.h"
#include "engine/Object.h"
#include "engine/Window.h"
#include <cstdio>

int main(int count, char** words)
{
    Window::Settings settings;
    // Width and height count only as a pair; a single word leaves the default.
    settings.size = count > 2 ? glm::ivec2(std::atoi(words[1]), std::atoi(words[2])) : glm::ivec2(1920, 1080);
    Stopwatch watch;
    Window::Open(settings);
    std::printf("open %f\n", watch.Seconds());
    Graphics::Init();
    Object::New("demo").Add<DemoScene>();
    std::printf("made %f\n", watch.Seconds());
    for (int i = 0; i < 6; ++i) {
        // The step is fixed, so the scene advances equally however long a frame takes.
        Loop::Step(0.1);
        std::printf("frame %f\n", watch.Seconds());
    }
    Window::Shot().Save("/tmp/shot.png");
}
