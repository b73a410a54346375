#pragma once
#include "data/DChatEmoji.h"
#include "screens/game/players/GameChatItem.h"

// A little picture to say, or a reaction to what somebody said.
class GameChatEmoji final : public GameChatItem {
public:
    void Initialize(const DChat* data, int index) override;
    const DChatEmoji& EmojiData() const { return static_cast<const DChatEmoji&>(*Data()); }
};
