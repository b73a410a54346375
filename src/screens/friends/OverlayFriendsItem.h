#pragma once
#include "backend/social/ZorvInvites.h"
#include "engine/base/Event.h"
#include "ui/elements/PartFinder.h"
#include <map>
#include <optional>

class AvatarHeadshot;
class CountryFlag;
class GenericButton;
class Group;
class Label;
class OverlayFriends;
class Shape;
class VerifiedBadge;

// A row of the friends frame. Its list gives it another entry whenever it scrolls in again, or the one above has been
// answered; what somebody has pressed in it goes on for the player it was pressed for.
class OverlayFriendsItem final : public PartFinder {
public:
    enum class Type {
        Friend = 0,
        FriendRequest = 1, // somebody wants to become one
        GameRequest = 2,   // somebody invites the player to a match
        Invite = 3,        // a friend whom the player can invite to theirs
        Title = 4,
        Empty = 5, // tells that a section has no entries
    };
    // Which entry it shows: two are the same when they stand for the same thing.
    struct Entry {
        Type type = Type::Empty;
        int64_t userID = -1;
        std::string gameKey;
        bool operator==(const Entry&) const = default;
    };

    Event<OverlayFriendsItem&> OnRefreshed; // what was pressed in it has changed the lists
    Event<OverlayFriendsItem&> OnClicked;   // its face

    void Initialize(OverlayFriends& overlay); // once
    void Load(std::string_view text, Type type);
    // An invitation goes to that match.
    void Load(const ZorvPlayerData& player, Type type, const std::string& inviteGameID);
    void Load(const ZorvGameInviteData& invite);
    void Unload();

    Entry Shown() const;
    const ZorvPlayerData* FriendData() const { return _friendData ? &*_friendData : nullptr; }
    const AvatarHeadshot& Face() const { return *_avatar; }

    static std::string GetTime(DateTime time); // how long ago, as 5m, 3h or 12d

private:
    // What became of the last invitation to a player, whichever row it was sent from.
    struct SentInvite {
        std::string gameID;
        ZorvInvites::GameInviteSendStatus status;
    };
    static inline std::map<int64_t, SentInvite> playerInvites;

    void ShowOnly(const Component& part);
    void SetInfo(const ZorvPlayerData& player);
    void ShowInvite();
    bool IsNew() const; // a press may still be meant for the request that was here before
    void OnAcceptClick();
    void OnRejectClick();
    void OnInviteClick();
    void OnInviteSent(const ZorvPlayerData& player, const std::string& gameID, int error);

    Type _type = Type::Empty;
    Entry _lastShown;
    double _shownAt = 0;
    std::string _inviteGameID;
    std::optional<ZorvPlayerData> _friendData;
    std::optional<ZorvGameInviteData> _gameData;

    Ref<Shape> _friendContainer, _tint, _onlineIcon, _inviteSentIcon;
    Ref<AvatarHeadshot> _avatar;
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<Label> _nameLabel, _timeLabel, _titleLabel, _emptyLabel;
    Ref<Object> _requestContainer, _inviteContainer, _platformIcon;
    Ref<GenericButton> _acceptButton, _rejectButton, _inviteButton;
};
