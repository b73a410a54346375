#pragma once
#include "screens/game/players/GameChatItem.h"

class DChatMessage;
class Label;

// A sentence to say, on a slip of paper. Those of the community have another colour, and a sign.
class GameChatMessage final : public GameChatItem {
public:
    void Initialize(const DChat* data, int index) override;
    void Enable() override;
    void Disable() override;
    const DChatMessage& MessageData() const { return *_message; }

private:
    const DChatMessage* _message = nullptr;
    Ref<Label> _label;
};
