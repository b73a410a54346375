#pragma once
#include "data/DChat.h"
#include <memory>
#include <string>

// A sentence that players can say: one of the game's in every language, or one that the backend sent for all players.
class DChatMessage : public DChat {
public:
    std::string_view Copy() const;
    void SetCommunityCopy(std::string text) { _communityCopy = std::move(text); }
    bool IsCommunity() const { return !_communityCopy.empty(); }

    static std::unique_ptr<const DChatMessage> GetCommunityMessage(std::string key, std::string text);

private:
    std::string _communityKey, _communityCopy;
};
