#pragma once
#include "network/room/NetworkBehaviour.h"
#include <vector>

class DChatEmoji;
class DChatEmote;
class DChatMessage;
class DChatReaction;
class Player;

// What players say to each other in a match, and whom this device doesn't want to hear. Only the ids of what is said
// travel: everybody reads it in their own language.
class NetworkChat final : public NetworkBehaviour {
public:
    NetworkChat();

    void EnterGame() { _muted.clear(); } // each match begins with nobody muted
    void ExitGame() { _muted.clear(); }
    bool IsMuted() const; // all others
    bool IsMuted(const Player& player) const;
    void ToggleMuted();
    void ToggleMuted(const Player& player);

    // To everybody.
    void SendEmoji(const DChatEmoji& emoji);
    void SendEmote(const DChatEmote& emote);
    void SendMessage(const DChatMessage& message);
    // To one player.
    void SendAttack(const Player& player, const Player& attacked); // asks them to attack somebody
    void SendReaction(const Player& player, const DChatReaction& reaction);

private:
    void ListenToPublic();
    void ListenToPrivate();
    void Say(std::string_view call, std::string_view id, std::string_view event);

    std::vector<const Player*> _muted;
};
