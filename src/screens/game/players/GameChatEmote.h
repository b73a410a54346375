#pragma once
#include "data/DChatEmote.h"
#include "screens/game/players/GameChatItem.h"

// An animated picture to say. Here it stands still.
class GameChatEmote final : public GameChatItem {
public:
    void Initialize(const DChat* data, int index) override;
    const DChatEmote& EmoteData() const { return static_cast<const DChatEmote&>(*Data()); }
};
