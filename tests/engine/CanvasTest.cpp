#include "engine/Canvas.h"
#include "engine/Graphics.h"
#include "engine/Layout.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include <gtest/gtest.h>

TEST(Try, Shot)
{
    Window::Settings settings;
    settings.size = {1280, 720};
    Window::Open(settings);
    Graphics::Init();
    Canvas::Init();
    Layout::Build("try");
    for (int i = 0; i < 5; ++i) Loop::Step(0.1);
    auto* o = Object::FindAnywhere("Canvas/Shape"); auto* r = o->OwnRectangle(); printf("%f %f at %f %f active %d\n", r->Width(), r->Height(), o->Position().x, o->Position().y, o->IsActiveInTree());
    Window::Shot().Save("/tmp/shot.png");
}
