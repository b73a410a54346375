/*
 * Finds the parts of a cell to press, passes the button's press on as OnClick with the cell
 * itself, and switches its colours together with its button.
 */
#include "screens/game/players/GameChatItem.h"
#include "core/device/Platform.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Shape.h"
#include "ui/focus/HoverButton.h"

void GameChatItem::Initialize(const DChat* data, int index)
{
    _data = data;
    _index = index;
    _button = Self().Get<HoverButton>();
    _background = Self().Get<Shape>();
    // A cell without an icon leaves _icon empty, which is why Enable and Disable check it.
    if (const Object* icon = Self().Find("icon")) _icon = icon->Get<Image>();
    _clicked = _button->Clicked.Add([this] { OnClick.Raise(*this); });
    if (Platform::isTvOS()) _button->hover().scaleHover = 1.05f;
}

void GameChatItem::Enable()
{
    _background->SetColor(glm::vec4(1));
    if (_icon) _icon->SetColor(glm::vec4(1));
    _button->SetEnabled(true);
    _button->SetInteractable(true);
}

void GameChatItem::Disable()
{
    _background->SetColor(grey);
    if (_icon) _icon->SetColor(grey);
    _button->SetEnabled(false);
}

void GameChatItem::Lock()
{
    // Disable comes first, for the grey icon; the lines after it take back the grey background and
    // the dead button.
    Disable();
    _background->SetColor(glm::vec4(1));
    _background->SetStyle("talk-slot");
    _button->SetEnabled(true);
}
