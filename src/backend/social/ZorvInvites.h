#pragma once
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvPlayerData.h"

// Somebody asks the player to join a match.
struct ZorvGameInviteData {
    int64_t ID = 0;
    std::string Key; // of the match
    ZorvPlayerData FromUser = ZorvPlayerData::Unknown();

    void Parse(const Json& record);
    void Fields(auto& field) { field("_ID", ID), field("_key", Key), field("_fromUser", FromUser); }
};

// Invitations to matches, in both directions.
class ZorvInvites final : public ZorvModule {
public:
    enum class GameInviteSendStatus { Sent = 0, UserNotAccepting = 1, UserAlreadyInvited = 2, UnknownError = 3 };

    Event<> OnGameInvitesChanged;

    const std::vector<ZorvGameInviteData>& GameInvites() const { return _gameInvites; } // still to be answered
    void SetGameInvites(std::vector<ZorvGameInviteData> invites);
    const ZorvGameInviteData* GetGameInvite(std::string_view gameKey) const; // or none
    void MarkGameInviteAsRead(std::string_view gameKey);

    void SendGameInvite(DServerApi::delegateLoaded callback, const ZorvFriends::UserQueryInfo& query);
    static GameInviteSendStatus GetGameInviteSendStatus(const std::string& displayName, int error,
                                                        std::string& message);
    void DeclineGameInvite(DServerApi::delegateLoaded callback, std::string gameKey); // it may be the invite's own

    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    bool HasRead(int64_t id) const;

    std::vector<ZorvGameInviteData> _gameInvites;
    std::vector<std::string> _readGameInvites; // the numbers of those that were answered
};
