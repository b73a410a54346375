/*
 * Turns notices, invitations and links from outside into questions on the overlay, one at a time,
 * and carries out the answers. Step takes the next notice that MayAsk allows, marks it as read and
 * keeps it in _lastNotificationData, which the later answers read. A game invite goes on through a
 * look-up, the question, a pause and perhaps a second question before joinMatch. _isAsking and
 * _waitsUntil hold back further notices meanwhile, and the delays _lookUp and _departure can be
 * killed when their reason is gone. A friend link goes from the player's stats to AddFriend, with
 * the same wait.
 */
#include "platform/notices/NotificationManager.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/CommandLine.h"
#include "engine/scene/Object.h"
#include "engine/text/Literal.h"
#include "platform/android/ZorvNativeAndroid.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "platform/services/SteamSocial.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

using eState = BaseScreen::eState;
using Type = ZorvNotification::NotificationType;
using UserQueryInfo = ZorvFriends::UserQueryInfo;

namespace {
// Longer than the server's timeout, so that the call has time to report its own error first.
constexpr double longestAnswer = Config::serverTimeout + 5;

bool IsCurrent(eState state)
{
    return UIManager::current && UIManager::current->State() == state;
}

int CountInOwnLobby()
{
    return NotificationManager::countInOwnLobby ? NotificationManager::countInOwnLobby() : 0;
}

bool IsOverlayFree()
{
    const OverlayScreen* overlay = UIManager::overlay();
    return overlay && !overlay->Popup()->IsOpen() && !overlay->Popup()->IsTransitioning() &&
           !overlay->Spinner()->IsOpen() && !overlay->Tooltip()->isOpen();
}
} // namespace

void NotificationManager::Initialize()
{
    // Init runs at startup just for players who were asked before, so no question opens here.
    if (Platform::SupportsFirebase() && Zorv::HasRequestedNotifications() && Zorv::PushNotifications())
        FirebaseCloudMessagingManager::Init({});
}

NotificationManager& NotificationManager::Instance()
{
    static Ref<NotificationManager> instance;
    if (!instance) instance = Object::New("NotificationManager").Add<NotificationManager>();
    return *instance;
}

bool NotificationManager::IsProcessing() const
{
    // The flag alone isn't enough, since the popup may be closed without Step having noticed yet.
    return (_isAsking && UIManager::overlay()->Popup()->IsOpen()) || Clock::Unscaled() < _waitsUntil;
}

void NotificationManager::Step()
{
    // A change counts when somebody was signed in before: from 0 to 42 nothing happens, from 42 to
    // 7 or to 0 the pending invite is dropped.
    if (const int64_t former = std::exchange(_player, Zorv::UserID()); former > 0 && former != _player) {
        _isInviteReady = false;
        LeaveInvite();
    }
    if (_isFromLobby && CountInOwnLobby() > 1) LeaveInvite();
    if (_isAsking) {
        OverlayPopup& popup = *UIManager::overlay()->Popup();
        _isAsking = popup.IsOpen();
        // Who leaves a question open doesn't take it along into a match.
        if (_isAsking && !MayAsk(_lastNotificationData.Type)) popup.OnClickSkip();
    }
    const bool hasPassedHome = _hasCheckedStartup || IsCurrent(eState::game); // by going on with a stored match
    if (!hasPassedHome || !Zorv::IsLoggedIn() || IsProcessing() || !IsOverlayFree()) return;
    const Data* next = Next();
    if (!next) return;
    // A copy, because next points into the list that the marking may change, or at
    // _lastNotificationData itself.
    const Data notification = *next;
    // An invite that had to wait was marked when it was first taken, so it isn't marked again.
    if (!std::exchange(_isInviteReady, false)) Zorv::Notification().MarkNotificationAsRead(notification);
    ProcessNotification(notification);
}

bool NotificationManager::MayAsk(Type type) const
{
    const bool isPlaying = IsCurrent(eState::game) || IsCurrent(eState::settingsPlayers);
    const bool isBusy = (isPlaying && !Config::SetupIsLocal()) || (isJoining && isJoining());
    // Alone in the own lobby, the player can still be asked. In an online match with two or more,
    // nothing is; in a local match a game invite passes, but a friend request doesn't.
    if (isBusy && CountInOwnLobby() != 1) return false;
    return type == Type::GameInvite ? bool(joinMatch) : !isPlaying;
}

const NotificationManager::Data* NotificationManager::Next() const
{
    // A waiting invite goes before the list and holds it up: as long as it may not be asked, no
    // other notice is taken.
    if (_isInviteReady) return MayAsk(Type::GameInvite) ? &_lastNotificationData : nullptr;
    const auto& all = Zorv::Notification().Notifications();
    const auto found = std::ranges::find_if(all, [this](const Data& one) { return MayAsk(one.Type); });
    return found == all.end() ? nullptr : &*found;
}

void NotificationManager::ProcessNotification(const Data& notification)
{
    // Kept before anything is opened, as the answers come later and read the sender and the game
    // key from here.
    _lastNotificationData = notification;
    const ZorvPlayerData sender = notification.FromUser.value_or(ZorvPlayerData::Unknown());
    if (notification.Type == Type::GameInvite) return ProcessInvite();
    if (notification.Type == Type::FriendAccept) return Ask(sender, "pushNotification_friendAccept", "people", {});
    // A request without a sender or from a friend ends here, though it has been marked as read.
    // OnFriendConfirmation relies on the sender being there.
    if (notification.Type != Type::FriendRequest || !notification.FromUser || sender.IsFriend()) return;
    Ask(sender, "pushNotification_friendInvite", "people",
        [this](Response response) { OnFriendConfirmation(response); });
}

// Without somebody to hear the answer there is nothing to answer.
void NotificationManager::Ask(const ZorvPlayerData& who, std::string_view textRow, std::string_view sign,
                              OverlayPopup::Answer answer)
{
    const AvatarData& looks = who.Customization().Looks();
    PopupContentFriendsMessage& message = *UIManager::overlay()->Popup()->FriendsMessage();
    // Read before the answer is moved away below. A mere message, such as that of an accepted
    // friend, leaves _isAsking false.
    const bool hasAnswer = _isAsking = bool(answer);
    message.OpenNotificationInfo(looks.AvatarID(), who.DisplayName(), looks.ColorID(),
                                 std::string(TranslationData::notification().Text(textRow)), hasAnswer, hasAnswer,
                                 std::move(answer));
    message.ShowSign(sign);
}

void NotificationManager::OnFriendConfirmation(Response response)
{
    _isAsking = false;
    const int64_t sender = _lastNotificationData.FromUser->UserID();
    // Confirm adds the sender, Reject removes the request; another response sends nothing to the
    // server.
    if (response == Response::Confirm) {
        Zorv::Friends().AddFriend({}, UserQueryInfo::ByUserID(sender));
        Telemetry::Get().SendEvent("FriendsFriendInviteAccept");
    } else if (response == Response::Reject) {
        Zorv::Friends().RemoveFriend({}, sender);
        Telemetry::Get().SendEvent("FriendsFriendInviteReject");
    }
}

// The notice may be here before the invitation itself, or come up so late that the match has begun without the player.
void NotificationManager::ProcessInvite()
{
    constexpr int64_t fresh = 5; // seconds
    // At second 100, invitations fetched at 95 are still fresh, those of 94 are not and are
    // fetched again.
    const bool isFresh = ZorvNotification::GameInvitesTime() >= NetworkTime::UtcNow().UnixSeconds() - fresh;
    if (isFresh && Zorv::Invites().GetGameInvite(_lastNotificationData.GameKey)) return FindInvite();
    if (!isFresh) Zorv::Notification().UpdateGameInvites();
    // The wait is longer than the delay of one second, so Step can't take another notice before
    // FindInvite has run. The delay then clears it.
    _waitsUntil = Clock::Unscaled() + 2;
    _lookUp = Delay(*this, 1, [this] {
        _waitsUntil = 0;
        FindInvite();
    });
}

void NotificationManager::FindInvite()
{
    const ZorvGameInviteData* invite = Zorv::Invites().GetGameInvite(_lastNotificationData.GameKey);
    // Without the invitation the notice is dropped; it was marked as read already.
    if (!invite) return;
    // Set before Next is asked, so that it tests this invite. If the overlay is busy or the player
    // may not be asked, the flag stays and Step comes back to it.
    _isInviteReady = true;
    if (!IsOverlayFree() || !Next()) return;
    _isInviteReady = false;
    // Remembers that the player sits in an own lobby. When a second one arrives there, Step
    // withdraws the invite.
    _isFromLobby = CountInOwnLobby() > 0;
    Ask(invite->FromUser, "pushNotification_gameInvite", "flag",
        [this](Response response) { OnGameConfirmation(response); });
}

// Somebody has come to the own match, most likely the very friend: nobody is left alone there.
void NotificationManager::LeaveInvite()
{
    _isFromLobby = false;
    // Must be asked before the kill: the spinner belongs to this invite just while the departure
    // is pending.
    if (_departure.IsActive()) UIManager::overlay()->Spinner()->Close();
    _departure.Kill();
    _lookUp.Kill();
    _waitsUntil = 0;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (std::exchange(_isAsking, false) && popup.IsOpen()) popup.OnClickSkip();
}

void NotificationManager::OnGameConfirmation(Response response)
{
    _isAsking = false;
    if (response != Response::Confirm) return OnAdditionalGameConfirmation(response);
    // Of two who accept each other's invitation at the same moment, one stays and sees the other come.
    const int64_t sender = _lastNotificationData.FromUser ? _lastNotificationData.FromUser->UserID() : 0;
    // Players 10 and 20 accept each other from their own lobbies: 10 waits 6 seconds, 20 waits 2.
    // So 20 comes over first, the lobby of 10 counts two, and Step kills the departure of 10. An
    // unknown sender is 0, which gives the short pause.
    const double pause = _isFromLobby && Zorv::UserID() < sender ? 6 : 2;
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_spinner_multiplayer_connecting"));
    // One second beyond the delay, so that no notice slips in before it has run.
    _waitsUntil = Clock::Unscaled() + pause + 1;
    _departure = Delay(*this, pause, [this] {
        _waitsUntil = 0;
        UIManager::overlay()->Spinner()->Close();
        // Outside a match there is nothing to leave, so the second question is skipped.
        if (!IsCurrent(eState::game)) return OnAdditionalGameConfirmation(Response::Confirm);
        _isAsking = true;
        UIManager::overlay()->Popup()->Open(
            OverlayPopup::Type::Attention, true, true,
            [this](Response answer) { OnAdditionalGameConfirmation(answer); }, UICopy::Row("popup_gameExitGame"));
    });
    for (const Ref<BaseModule>& module : UIManager::overlay()->Modules()) // one may want to ask something else now
        if (auto* dialog = dynamic_cast<OverlayModule*>(module.Get());
            dialog && dialog->BackKeyOrder() != 0 && dialog->IsModuleOpen())
            dialog->Close();
}

void NotificationManager::OnAdditionalGameConfirmation(Response response)
{
    // With the answer the invite is settled, and Step no longer withdraws it when the lobby fills.
    _isAsking = _isFromLobby = false;
    if (response == Response::Confirm) {
        Telemetry::Get().SendEvent("FriendsGameInviteAccept");
        // MayAsk lets an invite through when joinMatch is set, so it isn't tested again.
        joinMatch(_lastNotificationData.GameKey);
    } else if (response == Response::Reject) {
        Zorv::Invites().DeclineGameInvite({}, _lastNotificationData.GameKey);
        Telemetry::Get().SendEvent("FriendsGameInviteReject");
    }
}

void NotificationManager::CheckStartupNotifications()
{
    // Runs once until Focused opens it again.
    if (std::exchange(_hasCheckedStartup, true)) return;
    if (Platform::isAndroid()) {
        using IntentInfo = ZorvNativeAndroid::Utility::IntentInfo;
        const std::optional<IntentInfo> intent = ZorvNativeAndroid::Utility::GetLaunchIntent();
        // The same intent can still be there when the game regains focus; comparing keeps its link
        // from being followed twice.
        if (intent && intent->GetLaunchType() == IntentInfo::LaunchType::Deeplink && intent->data != _lastDeeplinkData)
            ProcessDeeplink(intent->data);
    }
    if (Platform::isSteam()) FollowFriendLink(CommandLine::After(SteamSocial::LaunchKey::ADD_FRIEND));
    Step();
}

void NotificationManager::ProcessDeeplink(const std::string& deeplink)
{
    constexpr std::string_view mark = "/invite/";
    _lastDeeplinkData = deeplink;
    // Capitals are lowered for the comparison alone, 'I' (73) to 'i' (105), so "/Invite/" is found
    // and the rest keeps its case.
    const auto found = std::ranges::search(
        deeplink, mark, {}, [](char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter; });
    if (found.empty()) return;
    std::vector<std::string_view> parts = StringUtil::SplitAt(std::string_view(found.end(), deeplink.end()), "/");
    while (!parts.empty() && StringUtil::Trim(parts.back()).empty()) parts.pop_back();
    // After the mark, "bob/" leaves one part and asks for bob's friendship; "bob/KEY7" leaves two
    // and joins KEY7. No part, or more than two, does nothing.
    if (parts.size() == 1) FollowFriendLink(std::string(parts[0]));
    if (parts.size() == 2 && joinMatch) joinMatch(std::string(StringUtil::Trim(parts[1])));
}

void NotificationManager::FollowFriendLink(std::string userRef)
{
    userRef = StringUtil::Trim(userRef);
    if (userRef.empty()) return;
    _lastUserQuery = UserQueryInfo::ByUserRef(userRef);
    if (Zorv::Friends().IsFriend(_lastUserQuery)) return;
    _lookUp.Kill();
    _waitsUntil = Clock::Unscaled() + longestAnswer;
    // Whoever looks at a profile meanwhile gets the answer instead: this one has its end, too.
    _lookUp = Delay(*this, longestAnswer, [this] { OnDeeplinkUserStats(nullptr, CALL_ERROR_TIMEOUT); });
    // The callback holds a copy of the delay, which must therefore be set before. If it has run
    // out, been killed or been replaced by another link, the late answer is ignored.
    Zorv::Stats().GetUserStats(
        [this, lookUp = _lookUp](const DServerApi& item, int error) {
            if (lookUp.IsActive()) OnDeeplinkUserStats(item.LoadedData(), error);
        },
        _lastUserQuery);
}

void NotificationManager::OnDeeplinkUserStats(const Json* reply, int error)
{
    // Killed first, so that of timeout and answer just one gets through.
    _lookUp.Kill();
    _waitsUntil = 0;
    if (error != SUCCESS || !reply) {
        UIManager::overlay()->Popup()->Open(
            OverlayPopup::Type::Error, TranslationData::alert().friends_deeplinkAddFriendError(),
            {Literal(_lastUserQuery.ToString()), ZorvErrorCodeUtil::AsIntString(error)});
        return;
    }
    // Kept for the success message, which is shown after AddFriend has answered.
    _lastPlayerData = ZorvPlayerData(*reply);
    // No delay stands behind this wait: it runs out by itself if no answer comes.
    _waitsUntil = Clock::Unscaled() + longestAnswer;
    Zorv::Friends().AddFriend([this](const DServerApi& item, int result) { OnDeeplinkFriendAdded(item, result); },
                              _lastUserQuery);
}

void NotificationManager::OnDeeplinkFriendAdded(const DServerApi& item, int error)
{
    using enum ZorvFriends::FriendAddStatus;
    _waitsUntil = 0;
    std::string message;
    const auto status = ZorvFriends::GetAddFriendStatus(item, error, _lastUserQuery, message);
    // An existing friendship needs no message.
    if (status == Existing) return;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (status != Requested && status != Confirmed) return popup.Tell(OverlayPopup::Type::Error, message);
    const AvatarData& looks = _lastPlayerData.Customization().Looks();
    popup.FriendsMessage()->OpenNotificationInfo(
        looks.AvatarID(), _lastPlayerData.DisplayName(), looks.ColorID(),
        TranslationData::alert().friends_deeplinkAddFriendSuccess()->Vars(Literal(_lastPlayerData.DisplayName())),
        false, false, {});
}

void NotificationManager::Focused(bool focused)
{
    if (!Platform::SupportsLocalNotifications()) return;
    // Focus gained clears the flag and starts the delay. If focus is lost within that second, the
    // flag is set again here; otherwise the next gain would stop at the check below and the
    // startup notices would be left out.
    _hasCheckedStartup |= _startupDelay.IsActive(); // what a quick look elsewhere cuts off is made up for
    _startupDelay.Kill();
    // Before the first startup check has run, a gain of focus starts nothing.
    if (!focused || !_hasCheckedStartup || !Zorv::IsLoggedIn()) return;
    _hasCheckedStartup = false;
    _startupDelay = Delay(*this, 1, [this] { CheckStartupNotifications(); });
}
