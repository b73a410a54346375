#pragma once
#include "screens/game/players/GameChatItem.h"

// An animated picture to say. Here it stands still.
class GameChatEmote final : public GameChatItem {
public:
    void Initialize(const DChat* data, int index) override;
};
