#pragma once
#include "backend/ZorvNotification.h"
#include "backend/social/ZorvFriends.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"
#include "ui/screens/OverlayPopup.h"

// Brings friend requests and invitations to a match before the player, one at a time, and follows the link with which
// the game was opened. Nothing comes up during a match with others, and only invitations during one against AI players.
class NotificationManager final : public Component {
public:
    static NotificationManager& Instance();                  // there from the first call to the program's end
    static bool IsRequiredAge() { return Zorv::Age() > 15; } // for push messages

    // How one gets into a match to which somebody has invited, by its id or by the key that its host passes on: out of
    // whatever is played now. Without it no invitation comes up.
    static inline std::function<void(const std::string& idOrShareKey)> joinMatch;
    static inline std::function<bool()> isJoining; // one with others: nothing comes up on the way there either
    // How many have come to the match that this player holds open for friends, the player included; else 0. Who is
    // still alone there hears of invitations: two friends who invite each other would wait for ever.
    static inline std::function<int()> countInOwnLobby;

    void Initialize();                // once, at start-up
    void CheckStartupNotifications(); // at home; until then nothing comes up
    bool HasCheckedStartup() const { return _hasCheckedStartup; }
    bool IsProcessing() const;                               // a notice waits for its answer, or for the server's
    bool IsLeaving() const { return _departure.IsActive(); } // for a match: its invitation has been accepted
    const ZorvNotification::ZorvNotificationData& LastNotificationData() const { return _lastNotificationData; }

    void ProcessNotification(const ZorvNotification::ZorvNotificationData& notification);
    void ProcessDeeplink(const std::string& deeplink);

    void Step() override;
    void Focused(bool focused) override;

private:
    using Data = ZorvNotification::ZorvNotificationData;
    using Response = OverlayPopup::Response;

    bool MayAsk(ZorvNotification::NotificationType type) const; // where the player is now
    const Data* Next() const;                                   // that may come up now, or none
    void Ask(const ZorvPlayerData& who, std::string_view textRow, std::string_view sign, OverlayPopup::Answer answer);
    void OnFriendConfirmation(Response response);
    void ProcessInvite();
    void FindInvite();
    void LeaveInvite();
    void OnGameConfirmation(Response response);
    void OnAdditionalGameConfirmation(Response response);
    void FollowFriendLink(std::string userRef);
    void OnDeeplinkUserStats(const Json* reply, int error);
    void OnDeeplinkFriendAdded(const DServerApi& item, int error);

    int64_t _player = 0; // whose notices these are
    bool _hasCheckedStartup = false;
    bool _isAsking = false;    // in a popup; that one can also go without an answer
    double _waitsUntil = 0;    // for the server or for a delay, at most
    bool _isFromLobby = false; // the player would leave the own match for this invitation
    Tween _startupDelay, _lookUp, _departure;
    Data _lastNotificationData;
    bool _isInviteReady = false; // it was found while something else was open, and comes up next
    std::string _lastDeeplinkData;
    ZorvPlayerData _lastPlayerData;            // whom a friend link names
    ZorvFriends::UserQueryInfo _lastUserQuery; // the same, as the link does it
};
