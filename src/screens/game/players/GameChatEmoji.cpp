/*
 * Shows the sprite named by the emoji's id, so the data must not be null.
 */
#include "screens/game/players/GameChatEmoji.h"
#include "engine/canvas/Image.h"

void GameChatEmoji::Initialize(const DChat* data, int index)
{
    GameChatItem::Initialize(data, index);
    _icon->SetSprite(EmojiData().id);
}
