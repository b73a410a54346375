#include "app/Script.h"
#include "app/TestScene.h"
#include "engine/Canvas.h"
#include "engine/Graphics.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include <cstdio>
#include <cstring>

int main(int count, char** words)
{
    Window::Settings settings;
    std::string script;
    for (int i = 1; i + 1 < count; i += 2) {
        if (!std::strcmp(words[i], "--size")) std::sscanf(words[i + 1], "%dx%d", &settings.size.x, &settings.size.y);
        if (!std::strcmp(words[i], "--language")) TestScene::SetLanguage(words[i + 1]);
        if (!std::strcmp(words[i], "--script")) script = words[i + 1];
    }
    Window::Open(settings);
    Graphics::Init();
    Canvas::Init();
    Object::New("scene").Add<TestScene>();
    try {
        if (script.empty()) Loop::Run();
        else Script(script).Play();
    } catch (const std::exception& failure) {
        std::puts(failure.what());
        return 1;
    }
}
