#include "screens/game/players/GameChatEmote.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"

void GameChatEmote::Initialize(const DChat* data, int index)
{
    GameChatItem::Initialize(data, index);
    _icon->SetSprite(GameData::chatEmote().Item(data->id)->icon);
}
