#pragma once
#include "backend/ZorvModule.h"
#include "backend/social/ZorvPlayerData.h"
#include "data/DServerApi.h"
#include "engine/base/Event.h"

// Asks the backend every half minute what has changed, and fetches only that: friends, requests, invitations, messages
// and notices.
class ZorvNotification final : public ZorvModule {
public:
    enum class NotificationType { None = 0, FriendRequest = 1, FriendAccept = 2, GameInvite = 3 };
    // A notice for the player.
    struct ZorvNotificationData {
        int64_t ID = 0, Time = 0, TimeSince = 0;
        std::string Message;
        NotificationType Type = NotificationType::None;
        std::string GameKey;
        std::optional<ZorvPlayerData> FromUser;

        void Parse(const Json& record); // of a reply, or of a push message, where all is text
        void Fields(auto& field)
        {
            field("_ID", ID), field("_time", Time), field("_timeSince", TimeSince), field("_message", Message);
            field("_type", Type), field("_gameKey", GameKey), field("_fromUser", FromUser);
        }
    };

    Event<> OnNotificationsChanged;

    // When it was last answered, in real seconds since the start; 0 before that.
    double LastUpdateTime() const { return _lastUpdateTime; }
    bool LastSuccessful() const { return _lastSuccessful; }
    bool IsUpdating() const { return _isUpdating; }

    const std::vector<ZorvNotificationData>& Notifications() const { return _notifications; } // unread ones
    bool HasRead(int64_t id) const;
    void MarkNotificationAsRead(const ZorvNotificationData& notification);
    void MarkFriendRequestAsRead(int64_t userID); // it has been answered elsewhere
    void ParseNotification(const Json& record);   // a push message
    void ParseUpdateInterval(const Json& reply);

    void UpdateNotifications();
    void UpdateFriendsList();
    void UpdateFriendRequests();
    void UpdateGameInvites();
    static int64_t GameInvitesTime(); // when they last changed, in Unix seconds; -1 when that was never heard
    void UpdateMessages();
    void UpdateMessagesTime(); // they have just come with another reply

    void AttemptToSendPushToken(DServerApi::delegateLoaded callback);
    static std::string PushToken();
    // Of the service that sends push messages to this device. A desktop has none.
    static inline std::function<std::string()> pushToken;

    void Update() override;
    void Reset() override;
    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    void OnSessionUpdateTimes(const DServerApi& item, int error);
    // Fetches a list and hands over its records.
    void Fetch(const DServerApi& call, std::function<void(const Json::List&)> take);

    double _lastUpdateTime = 0;
    bool _lastSuccessful = false, _isUpdating = false, _isSendingPushToken = false;
    std::vector<ZorvNotificationData> _notifications;
    std::vector<std::string> _readNotifications; // their numbers
};
