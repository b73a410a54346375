#include "screens/game/players/GameChatEmoji.h"
#include "data/DChat.h"
#include "engine/canvas/Image.h"

void GameChatEmoji::Initialize(const DChat* data, int index)
{
    GameChatItem::Initialize(data, index);
    _icon->SetSprite(data->id);
}
