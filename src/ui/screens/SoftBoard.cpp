#include "ui/screens/SoftBoard.h"
#include "core/GameObjectUtil.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Window.h"
#include "ui/screens/UIManager.h"

void SoftBoard::Created()
{
    static const Material& soft = *new Material("soft");
    _image = GameObjectUtil::GetOrAdd<Image>(Self());
    _image->SetMaterial(&soft);
}

void SoftBoard::Enabled()
{
    ++_count;
}

void SoftBoard::Disabled()
{
    if (--_count == 0 && _camera) _camera->UseWindow();
}

void SoftBoard::Step()
{
    constexpr int height = 135;
    Camera* camera = UIManager::MainCamera();
    if (!camera) return;
    _camera = *camera;
    glm::ivec2 window = Window::Size(), size(height * window.x / std::max(window.y, 1), height);
    if (!camera->Result() || camera->Size() != size) camera->UseTexture(size);
    if (_shown == camera->Result()) return;
    _shown = camera->Result();
    _image->SetTexture(camera->Result());
}
