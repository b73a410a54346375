/*
 * Has the main camera draw into a small texture, shown here with a soft material, while at least
 * one of these elements is seen. LateStep decides that anew each frame, and SetSeen keeps the
 * count that the elements share. The last one to go returns the camera to the window.
 */
#include "ui/screens/SoftBoard.h"
#include "core/objects/GameObjectUtil.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Layout.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Window.h"
#include "ui/screens/UIManager.h"
#include <utility>

Ref<Object>& SoftBoard::Board()
{
    static auto& board = *new Ref<Object>;
    return board;
}

void SoftBoard::SetBoard(Object& board)
{
    Board() = board;
}

void SoftBoard::Created()
{
    static const Material& soft = *new Material("soft");
    _image = GameObjectUtil::GetOrAdd<Image>(Self());
    _image->SetMaterial(&soft);
}

void SoftBoard::Disabled()
{
    SetSeen(false);
}

// Nothing is drawn below an element that has faded out, not even what stays opaque while it fades.
bool SoftBoard::IsDrawn() const
{
    constexpr float unseen = 1.0f / 512;
    for (const Object* object = &Self(); object; object = object->Parent())
        if (const Group* group = object->Get<Group>(); group && group->IsEnabled() && group->Alpha() < unseen)
            return false;
    return true;
}

void SoftBoard::SetSeen(bool seen)
{
    // Only a real change may reach the shared count; calling twice with the same value must not
    // count twice.
    if (std::exchange(_isSeen, seen) == seen) return;
    _count += seen ? 1 : -1;
    if (_count == 0 && _camera) _camera->UseWindow();
}

void SoftBoard::ShowMenu(bool isShown)
{
    if (isShown && !_menu) _menu = Layout::New("MenuGround", &Self());
    if (_menu) _menu->SetActive(isShown);
}

void SoftBoard::LateStep()
{
    constexpr int height = 135;
    Camera* camera = UIManager::MainCamera();
    const bool hasBoard = camera && Board() && Board()->IsActive();
    ShowMenu(!hasBoard);
    SetSeen(hasBoard && IsDrawn());
    if (!_isSeen) return;
    _camera = *camera;
    // The width follows the window's shape: 1920 by 1080 gives 240 by 135. The max avoids dividing
    // by zero when the window has no height.
    glm::ivec2 window = Window::Size(), size(height * window.x / std::max(window.y, 1), height);
    if (!camera->Result() || camera->Size() != size) camera->UseTexture(size);
    if (_shown == camera->Result()) return;
    _shown = camera->Result();
    _image->SetTexture(camera->Result());
}
