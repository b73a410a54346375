#include "screens/game/players/GameChatEmote.h"
#include "engine/canvas/Image.h"

void GameChatEmote::Initialize(const DChat* data, int index)
{
    GameChatItem::Initialize(data, index);
    _icon->SetSprite(EmoteData().icon);
}
