#include "engine/Graphics.h"
#include "engine/Loop.h"
#include "engine/Window.h"

int main()
{
    Window::Open({});
    Graphics::Init();
    Loop::Run();
    Window::Close();
}
