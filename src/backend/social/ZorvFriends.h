#pragma once
#include "backend/Zorv.h"
#include "backend/ZorvModule.h"
#include "data/DServerApi.h"
#include "engine/base/Event.h"
#include <deque>
#include <string>
#include <vector>

class ZorvPlayerData;

// The player's friends, and who wants to become one. The notifications fetch both lists whenever they have changed.
class ZorvFriends final : public ZorvModule {
public:
    // Names one player by number, by reference ("friend code") or by name.
    class UserQueryInfo {
    public:
        static UserQueryInfo ByUserID(int64_t id, std::optional<std::string> name = {}); // the name is for messages
        static UserQueryInfo ByUserRef(std::string reference);
        static UserQueryInfo ByUserName(std::string name);

        std::string ToString() const;    // for messages
        Json::Object Parameters() const; // of a call; none when it names nobody
        bool Fits(const ZorvPlayerData& player) const;

    private:
        int64_t userID = 0;
        std::optional<std::string> userRef, userName;
    };
    // How the backend answers who adds a friend.
    enum class FriendStatusID {
        UnblockedAndFriend = 1,
        AlreadyFriends = 2,
        UnblockedAndRequested = 3,
        AlreadyRequested = 4,
        Blocked = 5, // the other doesn't want to
        Confirmed = 6,
        Requested = 7,
    };
    enum class FriendAddStatus {
        Requested = 0, // the first three are good news
        Confirmed = 1,
        Existing = 2,
        InvalidUser = 3,
        UserNotFound = 4,
        CannotAddSelf = 5,
        UserNotAccepting = 6,
        TooManyFriendsSelf = 7,
        TooManyFriendsOther = 8,
        UnknownError = 9,
    };
    using Players = std::vector<ZorvPlayerData>;

    ZorvFriends();
    ~ZorvFriends() override;
    Event<> OnFriendsChanged, OnFriendRequestsChanged;

    const Players& Friends() const { return _friends; }
    const Players& FriendRequests() const { return _friendRequests; }
    void SetFriends(Players friends);
    void SetFriendRequests(Players requests);
    const ZorvPlayerData* GetFriend(const UserQueryInfo& query) const; // or none
    const ZorvPlayerData* GetFriendRequest(const UserQueryInfo& query) const;
    bool IsFriend(const UserQueryInfo& query) const { return GetFriend(query); }
    std::vector<const ZorvPlayerData*> GetFriends() const; // who is online first, each group by name
    int FriendOnlineCount() const;

    void AddFriend(DServerApi::delegateLoaded callback, const UserQueryInfo& query); // or accepts a request
    static FriendAddStatus GetAddFriendStatus(const DServerApi& item, int error, const UserQueryInfo& query,
                                              std::string& message);
    void RemoveFriend(DServerApi::delegateLoaded callback, int64_t userID); // or rejects a request

    // Tells the backend whom the player knows elsewhere; at most once a day.
    void UpdateSocialFriends(Zorv::SocialNetworkID type, std::vector<std::string> users,
                             DServerApi::delegateLoaded callback);

    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    static constexpr std::size_t UpdateBatchCount = 500; // users a call
    struct Upload {
        Zorv::SocialNetworkID type;
        std::vector<std::string> users;
        int batch = 0;
        std::size_t index = 0;
        DServerApi::delegateLoaded callback;
    };
    void SendUpload();
    struct Adding {
        UserQueryInfo query;
        DServerApi::delegateLoaded callback;
    };
    void SendNextAdd();
    void OnFriendAdded(const DServerApi& item, int error, const Adding& adding);
    bool RemoveRequest(const UserQueryInfo& query); // once it is answered; its notice goes, too

    Players _friends, _friendRequests;
    std::optional<Upload> _upload;
    std::deque<Adding> _adding; // one after the other, so that each gets its own answer
};
