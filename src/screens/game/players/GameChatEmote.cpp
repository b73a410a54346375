#include "screens/game/players/GameChatEmote.h"
#include "engine/canvas/Image.h"

void GameChatEmote::Initialize(const DChat* data, int index)
{
    GameChatItem::Initialize(data, index);
    _icon->SetSprite(EmoteData().icon);
    // Wide ones are empty at their sides, where something moves in the match: there they may reach beyond the cell.
    const Sprite* drawing = _icon->GetSprite();
    if (drawing && drawing->Size().x > 1.3f * drawing->Size().y) _icon->Place().SetSize({136, 85});
}
