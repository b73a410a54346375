/*
 * Learns from the backend what has changed for the player and asks for just that. Update asks at
 * intervals for the change times of six kinds; OnSessionUpdateTimes compares them with the stored
 * ones and calls the matching methods, which raise the stored time and request the new data.
 * Notifications stay in this module, without those already read, while friends, requests and
 * invites go to their own modules. Sending the push token is a separate path with its own flag
 * against overlapping calls.
 */
#include "backend/ZorvNotification.h"
#include "backend/StoredRecords.h"
#include "backend/calls/Server.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include <algorithm>

namespace {
constexpr std::string_view intervalKey = "pollInterval", readKey = "ZorvNotification_readNotifications",
                           cachedKey = "ZorvNotification_cachedNotifications", pushTokenKey = "pushToken",
                           lastSentKey = "ZorvNotification_lastSendPushTokenKey";
// When each kind last changed, in Unix seconds; -1 when it was never seen on this device.
constexpr std::string_view NotificationsTime = "notificationsChangedTime", FriendsListTime = "friendsChangedTime",
                           FriendsRequestsTime = "requestsChangedTime", FriendsOnlineTime = "friendOnlineChanged",
                           InvitesTime = "invitesChangedTime", MessagesTime = "messagesChangedTime";

// Takes the stored time forward to now, never back: with 1000 stored and a clock at 990, 1000
// stays. OnSessionUpdateTimes fetches only for times above the stored one, so changes up to this
// time don't lead to another fetch.
void RaiseTime(std::string_view key)
{
    CachedPrefs::Set(key, std::max(CachedPrefs::Get(key, int64_t(-1)), NetworkTime::UtcNow().UnixSeconds()));
}
} // namespace

void ZorvNotification::ZorvNotificationData::Parse(const Json& record)
{
    auto text = [&](std::string_view key) { return DictionaryUtil::Get<std::string>(record, key); };
    ID = DictionaryUtil::Get<int64_t>(record, record.Find("ID") ? "ID" : "message_id");
    Time = DictionaryUtil::Get<int64_t>(record, "time");
    TimeSince = DictionaryUtil::Get<int64_t>(record, "timeSince");
    Message = text("message");
    GameKey = text("gameKey");
    const std::string type = text("type");
    // A kind that isn't listed here becomes None, and the notification is still kept.
    Type = type == "friend"         ? NotificationType::FriendRequest
           : type == "friendAccept" ? NotificationType::FriendAccept
           : type == "invite"       ? NotificationType::GameInvite
                                    : NotificationType::None;
    FromUser = ZorvPlayerData::FromText(text("fromUser"));
}

void ZorvNotification::Update()
{
    if (_isUpdating || !Zorv::IsLoggedIn() || Server::SessionInitRequired()) return;
    const float interval = CachedPrefs::Get(intervalKey, 30.0f);
    // 0 in _lastUpdateTime means ask at once, whatever the interval. After an answer at 100 with
    // an interval of 30, the next question goes out once the clock is past 130. An interval of 0
    // or less allows no further one until _lastUpdateTime is 0 again.
    if (_lastUpdateTime > 0 && (interval <= 0 || Clock::Real() <= _lastUpdateTime + interval)) return;
    _isUpdating = true;
    GameData::serverApi().SessionUpdateTimes()->Call(
        [this, user = Zorv::UserID()](const DServerApi& item, int error) {
            OnSessionUpdateTimes(item, error);
            // Has to come after OnSessionUpdateTimes, which sets _lastUpdateTime to the present.
            if (user != Zorv::UserID()) _lastUpdateTime = 0; // whoever plays now has other news
        },
        Json::List());
}

void ZorvNotification::OnSessionUpdateTimes(const DServerApi& item, int error)
{
    _isUpdating = false;
    // Set for failures, too, so that a failed question waits a full interval before the next one.
    _lastUpdateTime = Clock::Real();
    _lastSuccessful = error <= UNKNOWN_ERROR;
    if (!_lastSuccessful) return;
    if (item.LoadedData()) ParseUpdateInterval(*item.LoadedData());
    // Stores the reported time in any case and tells whether it is newer: 700 after 500 is, 500
    // after 500 isn't. A first time after -1 is news as well, except for an account just made.
    auto hasChanged = [&](std::string_view key, std::string_view stored) {
        const int64_t time = item.GetItem<int64_t>(key), before = CachedPrefs::Get(stored, int64_t(-1));
        CachedPrefs::Set(stored, time);
        return before < time && !(before == -1 && Zorv::NewUser()); // a new account has nothing to fetch
    };
    // All six are worked out before anything is fetched. Called inside friends || online, the
    // second hasChanged would be skipped when the first is true, and its time wouldn't be stored.
    const bool notifications = hasChanged("notifications", NotificationsTime);
    const bool friends = hasChanged("friendsChanged", FriendsListTime);
    const bool requests = hasChanged("friendRequestsChanged", FriendsRequestsTime);
    const bool online = hasChanged("friendOnlineChanged", FriendsOnlineTime);
    const bool invites = hasChanged("invitesChanged", InvitesTime);
    const bool messages = hasChanged("messages", MessagesTime);
    if (notifications) UpdateNotifications();
    // One list carries both, so one fetch serves two changes.
    if (friends || online) UpdateFriendsList();
    if (requests) UpdateFriendRequests();
    if (invites) UpdateGameInvites();
    if (messages) UpdateMessages();
}

void ZorvNotification::ParseUpdateInterval(const Json& reply)
{
    if (reply.Find("pollInterval"))
        CachedPrefs::Set(intervalKey, float(DictionaryUtil::Get<int64_t>(reply, "pollInterval")));
}

void ZorvNotification::Fetch(const DServerApi& call, std::function<void(const Json::List&)> take)
{
    call.Call(
        [take = std::move(take)](const DServerApi& item, int error) {
            // On an error or without results take isn't run, so the lists stay as they were.
            if (error == SUCCESS && item.ContainsKey("results")) take(item.GetList("results"));
        },
        Json::List());
}

static ZorvFriends::Players ReadPlayers(const Json::List& records)
{
    ZorvFriends::Players players;
    for (const Json& record : records) players.emplace_back(record);
    return players;
}

void ZorvNotification::UpdateNotifications()
{
    // Raised now and again with the answer: a poll that comes in between doesn't start the same
    // fetch for a change that is already covered.
    RaiseTime(NotificationsTime);
    Fetch(*GameData::serverApi().SessionGetNotifications(), [this](const Json::List& records) {
        RaiseTime(NotificationsTime);
        _notifications.clear();
        for (const Json& record : records) {
            ZorvNotificationData notification;
            notification.Parse(record);
            if (!HasRead(notification.ID)) _notifications.push_back(std::move(notification));
        }
        OnNotificationsChanged.Raise();
    });
}

void ZorvNotification::UpdateFriendsList()
{
    auto raise = [] {
        RaiseTime(FriendsListTime);
        RaiseTime(FriendsOnlineTime);
    };
    raise();
    Fetch(*GameData::serverApi().FriendsList(), [raise](const Json::List& records) {
        raise();
        Zorv::Friends().SetFriends(ReadPlayers(records));
    });
}

void ZorvNotification::UpdateFriendRequests()
{
    RaiseTime(FriendsRequestsTime);
    Fetch(*GameData::serverApi().FriendsRequests(), [](const Json::List& records) {
        RaiseTime(FriendsRequestsTime);
        Zorv::Friends().SetFriendRequests(ReadPlayers(records));
    });
}

void ZorvNotification::UpdateGameInvites()
{
    RaiseTime(InvitesTime);
    Fetch(*GameData::serverApi().GameGetInvites(), [](const Json::List& records) {
        RaiseTime(InvitesTime);
        std::vector<ZorvGameInviteData> invites;
        for (const Json& record : records) invites.emplace_back().Parse(record);
        Zorv::Invites().SetGameInvites(std::move(invites));
    });
}

int64_t ZorvNotification::GameInvitesTime()
{
    return CachedPrefs::Get(InvitesTime, int64_t(-1));
}

void ZorvNotification::UpdateMessages()
{
    UpdateMessagesTime();
    Zorv::RefreshUserInfo({});
}

void ZorvNotification::UpdateMessagesTime()
{
    RaiseTime(MessagesTime);
}

bool ZorvNotification::HasRead(int64_t id) const
{
    // Ids are kept as texts in the preferences, so 42 is looked up as "42".
    return std::ranges::find(_readNotifications, std::to_string(id)) != _readNotifications.end();
}

void ZorvNotification::ParseNotification(const Json& record)
{
    // This one is here already, so the next poll needn't fetch the list for it.
    RaiseTime(NotificationsTime);
    ZorvNotificationData notification;
    notification.Parse(record);
    if (HasRead(notification.ID)) return;
    _notifications.push_back(std::move(notification));
    OnNotificationsChanged.Raise();
}

void ZorvNotification::MarkNotificationAsRead(const ZorvNotificationData& notification)
{
    const int64_t id = notification.ID; // it may be the very one that goes
    auto found = std::ranges::find(_notifications, id, &ZorvNotificationData::ID);
    if (found != _notifications.end()) _notifications.erase(found);
    if (!HasRead(id)) _readNotifications.push_back(std::to_string(id));
    SavePrefs();
}

void ZorvNotification::MarkFriendRequestAsRead(int64_t userID)
{
    auto found = std::ranges::find_if(_notifications, [userID](const ZorvNotificationData& one) {
        // FromUser can be empty, so it is checked before its id is read.
        return one.Type == NotificationType::FriendRequest && one.FromUser && one.FromUser->UserID() == userID;
    });
    if (found != _notifications.end()) MarkNotificationAsRead(*found);
}

std::string ZorvNotification::PushToken()
{
    return CachedPrefs::Get(pushTokenKey, "");
}

// Without a service that sends push messages the token is empty; one that was sent before is taken back. A new account
// has none that could be taken back.
void ZorvNotification::AttemptToSendPushToken(DServerApi::delegateLoaded callback)
{
    const DServerApi& call = *GameData::serverApi().SessionSetPushToken();
    auto answer = [&](int error) {
        if (callback) callback(call, error);
    };
    if (_isSendingPushToken) return answer(CALL_ERROR_CALL_IN_PROGRESS);
    // The empty token stays without the prefix, so that it still counts as empty below; "abc"
    // becomes "fcm-abc".
    const std::string own = pushToken ? pushToken() : "", token = own.empty() ? "" : "fcm-" + own;
    CachedPrefs::Set(pushTokenKey, token);
    // Notes the empty token as sent, so the comparison below ends the attempt without a call.
    if (token.empty() && Zorv::NewUser() && !CachedPrefs::Get(lastSentKey, std::nullopt))
        CachedPrefs::Set(lastSentKey, token);
    // Nothing sent so far is nullopt, which equals no token, not even an empty one, so that case
    // goes on to the call.
    if (CachedPrefs::Get(lastSentKey, std::nullopt) == token) return answer(CALL_ERROR_NOT_REQUIRED);
    _isSendingPushToken = true;
    call.Call(
        [this, token, callback](const DServerApi& item, int error) {
            // Cleared before the callback, which can thus start another attempt.
            _isSendingPushToken = false;
            // Only after success; after an error the next attempt finds a difference and sends
            // again.
            if (error == SUCCESS) CachedPrefs::Set(lastSentKey, token);
            if (callback) callback(item, error);
        },
        Json::List{token});
}

void ZorvNotification::Reset()
{
    // -1 lies below any Unix time from 0 on, so the next poll takes each kind as changed, unless
    // the account is new.
    for (std::string_view key :
         {NotificationsTime, FriendsListTime, FriendsRequestsTime, FriendsOnlineTime, InvitesTime, MessagesTime})
        CachedPrefs::Set(key, int64_t(-1));
    _lastUpdateTime = 0; // who signs in next has waited long enough
    ClearPrefs();
}

void ZorvNotification::LoadPrefs()
{
    _readNotifications = CachedPrefs::Get(readKey, std::vector<std::string>());
    _notifications = StoredRecords::LoadList<ZorvNotificationData>(cachedKey);
    OnNotificationsChanged.Raise();
}

void ZorvNotification::SavePrefs()
{
    CachedPrefs::Set(readKey, _readNotifications);
    StoredRecords::SaveList(cachedKey, _notifications);
}

void ZorvNotification::ClearPrefs()
{
    // Memory and preferences are emptied together; otherwise the next SavePrefs would write the
    // old lists back.
    _notifications.clear();
    _readNotifications.clear();
    CachedPrefs::Delete(readKey);
    CachedPrefs::Delete(cachedKey);
    OnNotificationsChanged.Raise();
}
