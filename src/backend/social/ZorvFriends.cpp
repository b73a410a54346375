/*
 * Keeps friends and open requests as two lists in memory, mirrors them in the stored preferences
 * and raises an event when a list is replaced, cleared or loses an entry. Players are looked up
 * through a query that matches by number, reference or name. A new friend isn't inserted here: a
 * confirmed answer asks the notifications to update the list, and SetFriends takes in a whole new
 * one. Removal edits the lists directly once the backend agrees. Adds wait in a queue with one
 * call under way, and a contact upload sends its batches one after the other.
 */
#include "backend/social/ZorvFriends.h"
#include "backend/StoredRecords.h"
#include "backend/ZorvNotification.h"
#include "backend/social/ZorvPlayerData.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include <algorithm>

namespace {
constexpr std::string_view friendsKey = "ZorvFriends_Friends", requestsKey = "ZorvFriends_FriendRequests",
                           updateTimeKey = "ZorvFriends_LastUpdateTime";

// The result points into the list itself, so it dangles as soon as that list is replaced, cleared
// or loses an entry.
const ZorvPlayerData* Find(const ZorvFriends::Players& players, const ZorvFriends::UserQueryInfo& query)
{
    auto found = std::ranges::find_if(players, [&](const ZorvPlayerData& player) { return query.Fits(player); });
    return found == players.end() ? nullptr : &*found;
}

bool Remove(ZorvFriends::Players& players, const ZorvFriends::UserQueryInfo& query)
{
    return std::erase_if(players, [&](const ZorvPlayerData& player) { return query.Fits(player); }) > 0;
}
} // namespace

// Both are defined here because the header only declares ZorvPlayerData, and vectors of it can't
// be built or destroyed without its full definition.
ZorvFriends::ZorvFriends() = default;
ZorvFriends::~ZorvFriends() = default;

ZorvFriends::UserQueryInfo ZorvFriends::UserQueryInfo::ByUserID(int64_t id, std::optional<std::string> name)
{
    UserQueryInfo query;
    query.userID = id;
    query.userName = std::move(name);
    return query;
}

ZorvFriends::UserQueryInfo ZorvFriends::UserQueryInfo::ByUserRef(std::string reference)
{
    UserQueryInfo query;
    query.userRef = std::move(reference);
    return query;
}

ZorvFriends::UserQueryInfo ZorvFriends::UserQueryInfo::ByUserName(std::string name)
{
    UserQueryInfo query;
    query.userName = std::move(name);
    return query;
}

// The name wins here although the number wins in Parameters: ByUserID(42, "Ann") is shown as "Ann"
// but sent as user 42.
std::string ZorvFriends::UserQueryInfo::ToString() const
{
    return userName ? *userName : userID != 0 ? std::to_string(userID) : userRef.value_or("");
}

// A number of 0 counts as not set. Fits tests in the same order, so the player the backend is
// asked about and the one found in the lists are chosen by the same property.
Json::Object ZorvFriends::UserQueryInfo::Parameters() const
{
    if (userID != 0) return {{"user", userID}};
    if (userRef) return {{"userref", *userRef}};
    if (userName) return {{"username", *userName}};
    return {};
}

bool ZorvFriends::UserQueryInfo::Fits(const ZorvPlayerData& player) const
{
    if (userID != 0) return player.UserID() == userID;
    if (userRef) return player.UserRef() == *userRef;
    // A query that names nobody fits no player, so looking up or removing with it finds nothing.
    return userName && player.DisplayName() == *userName;
}

void ZorvFriends::SetFriends(Players friends)
{
    _friends = std::move(friends);
    // Saved before the event, so listeners find memory and preferences in agreement. Pointers
    // taken from the old list are invalid by now.
    SavePrefs();
    OnFriendsChanged.Raise();
}

void ZorvFriends::SetFriendRequests(Players requests)
{
    _friendRequests = std::move(requests);
    SavePrefs();
    OnFriendRequestsChanged.Raise();
}

const ZorvPlayerData* ZorvFriends::GetFriend(const UserQueryInfo& query) const
{
    return Find(_friends, query);
}

const ZorvPlayerData* ZorvFriends::GetFriendRequest(const UserQueryInfo& query) const
{
    return Find(_friendRequests, query);
}

std::vector<const ZorvPlayerData*> ZorvFriends::GetFriends() const
{
    std::vector<const ZorvPlayerData*> sorted;
    for (const ZorvPlayerData& player : _friends) sorted.push_back(&player);
    std::ranges::stable_sort(sorted, [](const ZorvPlayerData* a, const ZorvPlayerData* b) {
        // Online state decides first, the name only within a group: an online Zoe comes before an
        // offline Adam. Players that compare equal keep their order from the list.
        return a->Online() != b->Online() ? a->Online() : Culture::Compare(a->DisplayName(), b->DisplayName()) < 0;
    });
    return sorted;
}

int ZorvFriends::FriendOnlineCount() const
{
    return int(std::ranges::count_if(_friends, &ZorvPlayerData::Online));
}

void ZorvFriends::AddFriend(DServerApi::delegateLoaded callback, const UserQueryInfo& query)
{
    // A query without parameters never enters the queue; its callback runs before AddFriend
    // returns.
    if (query.Parameters().empty()) {
        if (callback) callback(*GameData::serverApi().FriendsAdd(), CALL_ERROR_INVALID_PARAMETERS);
        return;
    }
    _adding.push_back({query, std::move(callback)});
    // An entry stays at the front until its answer has been handled, so a size of 1 means that no
    // call was under way. With more entries, the answer to the front one sends the next.
    if (_adding.size() == 1) SendNextAdd();
}

void ZorvFriends::SendNextAdd()
{
    GameData::serverApi().FriendsAdd()->Call(
        [this](const DServerApi& item, int error) {
            if (_adding.empty()) return;
            // The entry is popped only after its callback has run. If that callback adds another
            // friend, the queue grows to two, AddFriend sends nothing itself and the call goes out
            // below. Appending to a deque leaves the reference to the front entry valid.
            OnFriendAdded(item, error, _adding.front());
            _adding.pop_front();
            if (!_adding.empty()) SendNextAdd();
        },
        _adding.front().query.Parameters());
}

void ZorvFriends::OnFriendAdded(const DServerApi& item, int error, const Adding& adding)
{
    bool wasRequest = false;
    if (error == SUCCESS) {
        GameData::achievements().a_makeMPfriend()->IncrementAchievement();
        std::string message;
        const bool isFriend = item.LoadedData() && DictionaryUtil::Get<int>(*item.LoadedData(), "inFriendsList") == 1;
        // Success alone doesn't make a friend, as the request may merely have been sent. The
        // player must be in the friends list and the status must be Confirmed, which statusID 1
        // and 6 lead to.
        if (isFriend && GetAddFriendStatus(item, error, adding.query, message) == FriendAddStatus::Confirmed) {
            wasRequest = RemoveRequest(adding.query);
            Zorv::Notification().UpdateFriendsList();
        }
    }
    // The callback already sees the request gone, while listeners to the event hear of it
    // afterwards.
    if (adding.callback) adding.callback(item, error);
    if (wasRequest) OnFriendRequestsChanged.Raise();
}

bool ZorvFriends::RemoveRequest(const UserQueryInfo& query)
{
    // The notice is marked first because the sender points into the list that the next step
    // shrinks. A friend who never sent a request has no entry here, and the result is then false.
    if (const ZorvPlayerData* sender = GetFriendRequest(query))
        Zorv::Notification().MarkFriendRequestAsRead(sender->UserID());
    return Remove(_friendRequests, query);
}

// Turns an answer into a status and the matching text for the player. It changes no list, so it
// can be called again for the same answer, as OnFriendAdded does for the status alone.
ZorvFriends::FriendAddStatus ZorvFriends::GetAddFriendStatus(const DServerApi& item, int error,
                                                             const UserQueryInfo& query, std::string& message)
{
    using enum FriendAddStatus;
    using Answer = FriendStatusID;
    const auto& copy = TranslationData::copy();
    const auto& alert = TranslationData::alert();
    auto tell = [&](FriendAddStatus status, const DTranslation* text, const std::string& value) {
        message = text->Vars(value);
        return status;
    };
    const std::string name = Literal(query.ToString()), code = ZorvErrorCodeUtil::AsIntString(error);
    switch (error) {
    case SUCCESS:
        // Without loaded data the status is 0, which matches no case and ends as UnknownError
        // below.
        switch (Answer(item.LoadedData() ? DictionaryUtil::Get<int>(*item.LoadedData(), "statusID") : 0)) {
        case Answer::UnblockedAndFriend:
        case Answer::Confirmed:
            return tell(Confirmed, copy.popup_newZorvFriend(), name);
        case Answer::AlreadyFriends:
        case Answer::AlreadyRequested:
            return tell(Existing, copy.popup_alreadyAZorvFriend(), name);
        case Answer::UnblockedAndRequested:
        case Answer::Requested:
            return tell(Requested, copy.popup_requestZorvFriend(), name);
        case Answer::Blocked:
            // The call itself succeeded, so its own code would say nothing about the refusal; the
            // text gets the code for a blocked request instead.
            return tell(UserNotAccepting, alert.friends_addNotAccepted(),
                        ZorvErrorCodeUtil::AsIntString(ZORV_FRIEND_REQUEST_BLOCKED));
        }
        break;
    case FRIEND_SELF:
        return tell(CannotAddSelf, alert.friends_addSelf(), code);
    case NOT_ACCEPTING_FRIEND_REQUESTS:
    case NOT_ACCEPTING_FRIEND_REQUESTS_RANK:
        return tell(UserNotAccepting, alert.friends_addNotAccepted(), code);
    case TOO_MANY_FRIEND_REQUESTS:
    case TOO_MANY_FRIENDS_SELF:
        return tell(TooManyFriendsSelf, alert.friends_addTooManySelf(), code);
    case TOO_MANY_FRIENDS_OTHER:
        return tell(TooManyFriendsOther, alert.friends_addTooManyOther(), code);
    case USER_REF_INVALID:
        return tell(InvalidUser, alert.friends_addInvalidPlayerID(), code);
    case USER_REF_ID_NOT_FOUND_1:
    case USER_REF_ID_NOT_FOUND_2:
    case USER_REF_ID_NOT_ACTIVE:
    case USER_NAME_NOT_FOUND_1:
    case USER_NAME_NOT_FOUND_2:
    case USER_NAME_NOT_ACTIVE:
        return tell(UserNotFound, alert.friends_addNotFound(), code);
    }
    return tell(UnknownError, copy.error_unhandled(), code);
}

void ZorvFriends::RemoveFriend(DServerApi::delegateLoaded callback, int64_t userID)
{
    GameData::serverApi().FriendsRemove()->Call(
        [=, this](const DServerApi& item, int error) {
            // One call serves both to end a friendship and to reject a request, so both lists are
            // searched and an event is raised just for a list that changed. On failure the lists
            // stay as they are, but the callback still runs.
            if (error == SUCCESS) {
                const UserQueryInfo query = UserQueryInfo::ByUserID(userID);
                if (Remove(_friends, query)) OnFriendsChanged.Raise();
                if (RemoveRequest(query)) OnFriendRequestsChanged.Raise();
                SavePrefs();
            }
            if (callback) callback(item, error);
        },
        Json::Object{{"user", userID}});
}

void ZorvFriends::UpdateSocialFriends(Zorv::SocialNetworkID type, std::vector<std::string> users,
                                      DServerApi::delegateLoaded callback)
{
    constexpr int64_t day = 24 * 3600 * TimeSpan::ticksPerSecond;
    // Times are in ticks. With no stored time the sum is one day after tick 0, so a first upload
    // isn't held back. Exactly 24 hours after the last one the next may start.
    const bool isTooEarly = CachedPrefs::Get(updateTimeKey, int64_t(0)) + day > NetworkTime::UtcNow().Ticks();
    if (isTooEarly || _upload || users.empty()) {
        // When several reasons apply, the daily limit is reported before a running upload, and
        // that before an empty list.
        if (callback)
            callback(*GameData::serverApi().FriendsUpdate(), isTooEarly ? ZORV_FRIEND_UPDATE_LIMIT
                                                             : _upload  ? CALL_ERROR_CALL_IN_PROGRESS
                                                                        : CALL_ERROR_INVALID_PARAMETERS);
        return;
    }
    _upload = Upload{type, std::move(users), 0, 0, std::move(callback)};
    SendUpload();
}

void ZorvFriends::SendUpload()
{
    // With 1200 users the calls carry 0 to 499, 500 to 999 and 1000 to 1199, the third marked as
    // last. With exactly 1000 the second is the last. The list can't be empty here, as
    // UpdateSocialFriends refuses that.
    const std::size_t first = _upload->index * UpdateBatchCount;
    const std::size_t end = std::min(first + UpdateBatchCount, _upload->users.size());
    const bool isLast = end == _upload->users.size();
    Json::List slice(_upload->users.begin() + std::ptrdiff_t(first), _upload->users.begin() + std::ptrdiff_t(end));
    auto answer = [this, isLast](const DServerApi& item, int error) {
        if (!_upload) return;
        if (error == SUCCESS && item.LoadedData()) {
            auto count = [&](std::string_view key) { return DictionaryUtil::Get<int>(*item.LoadedData(), key); };
            // The first call sends batch 0; the number in the answer goes along with the next
            // call.
            _upload->batch = count("batch");
            if (count("added") + count("deleted") > 0) Zorv::Notification().UpdateFriendsList();
            if (!isLast) {
                ++_upload->index;
                Delay(0, [this] {
                    if (_upload) SendUpload();
                });
                return;
            }
        }
        // Reached after the last batch and also when a batch fails, which ends the upload. The day
        // starts to count in both cases.
        CachedPrefs::Set(updateTimeKey, NetworkTime::UtcNow().Ticks());
        // The callback is moved out because the reset destroys the upload that holds it. When it
        // runs, no upload is in progress any more.
        const DServerApi::delegateLoaded callback = std::move(_upload->callback);
        _upload.reset();
        if (callback) callback(item, error);
    };
    GameData::serverApi().FriendsUpdate()->Call(answer, Json::Object{{"type", int(_upload->type)},
                                                                     {"users", std::move(slice)},
                                                                     {"batch", _upload->batch},
                                                                     {"last", isLast ? 1 : 0}});
}

void ZorvFriends::LoadPrefs()
{
    _friends = StoredRecords::LoadList<ZorvPlayerData>(friendsKey);
    _friendRequests = StoredRecords::LoadList<ZorvPlayerData>(requestsKey);
    OnFriendsChanged.Raise();
    OnFriendRequestsChanged.Raise();
}

void ZorvFriends::SavePrefs()
{
    StoredRecords::SaveList(friendsKey, _friends);
    StoredRecords::SaveList(requestsKey, _friendRequests);
}

void ZorvFriends::ClearPrefs()
{
    // Waiting adds are dropped without calling their callbacks. The front entry must stay, since
    // the answer takes whatever is at the front: if it were gone, a friend added meanwhile would
    // get the answer meant for the earlier one.
    if (!_adding.empty()) _adding.erase(_adding.begin() + 1, _adding.end()); // the first is on its way
    _friends.clear();
    _friendRequests.clear();
    CachedPrefs::Delete(friendsKey);
    CachedPrefs::Delete(requestsKey);
    OnFriendsChanged.Raise();
    OnFriendRequestsChanged.Raise();
}
