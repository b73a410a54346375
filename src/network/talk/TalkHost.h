#pragma once
#include "core/objects/Registered.h"
#include "match/players/SocialInfo.h"
#include <string_view>

class DChatEmoji;
class DChatEmote;
class DChatMessage;
class Player;

// Where the players of a match see what the others say. The match screen shows it; before that nobody does.
class TalkHost : public Registered<TalkHost> {
public:
    virtual void ShowEmoji(const DChatEmoji& data, const Player& sender) {}
    virtual void ShowEmote(const DChatEmote& data, const Player& sender) {}
    virtual void ShowMessage(const DChatMessage& data, const Player& sender) {}
    // The sender asks the target to attack somebody.
    virtual void ShowAttack(const Player& sender, const Player& target, const Player& attacked) {}
    virtual void ShowReaction(const DChatEmoji& data, const Player& sender) {}
    virtual void ShowAlliance(AllianceAction action, const Player& sender, bool fromAutomation) {}
    virtual void ShowText(std::string_view message, const Player& player, bool isPrivate, float duration) {}
    virtual void OnAlliancesChanged() {} // of any two players
};
