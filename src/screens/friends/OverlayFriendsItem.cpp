/*
 * Fills one reusable row with a friend, a request, a game invite or a plain line of text, and
 * sends what is pressed in it to the backend. Each Load stores the entry's data before it shows
 * the parts, because Shown, ShowInvite and the click handlers read those fields. Answers come
 * later through callbacks that hold a Ref to the row; a success raises OnRefreshed, on which the
 * list loads its rows again. The results of sent invitations lie in a static map shared by all
 * rows.
 */
#include "screens/friends/OverlayFriendsItem.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "data/DPlayerColor.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/text/Literal.h"
#include "screens/friends/OverlayFriends.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/VerifiedBadge.h"

namespace {
using UserQueryInfo = ZorvFriends::UserQueryInfo;
constexpr float tintThere = 0.9f, tintAway = 0.42f;

void OpenSpinner()
{
    UIManager::overlay()->Spinner()->Open(false, true, TranslationData::copy().ui_settings_spinner_processing());
}

void ShowError(const std::string& message)
{
    UIManager::overlay()->Popup()->Tell(OverlayPopup::Type::Error, message);
}
} // namespace

void OverlayFriendsItem::Initialize(OverlayFriends& overlay)
{
    _friendContainer = Get<Shape>("friend");
    _tint = Get<Shape>("friend/tint");
    _avatar = Get<AvatarHeadshot>("friend/parts/avatar");
    _onlineIcon = Get<Shape>("friend/parts/avatar/light");
    _country = Get<CountryFlag>("friend/parts/who/name/country");
    _nameLabel = Get<Label>("friend/parts/who/name/text");
    _verifiedBadge = Get<VerifiedBadge>("friend/parts/who/name/badge");
    _platformIcon = Get("friend/parts/who/name/steam");
    _timeLabel = Get<Label>("friend/parts/who/time");
    _requestContainer = Get("friend/parts/request");
    _rejectButton = Get<GenericButton>("friend/parts/request/reject");
    _acceptButton = Get<GenericButton>("friend/parts/request/accept");
    _inviteContainer = Get("friend/parts/invite");
    _inviteButton = Get<GenericButton>("friend/parts/invite/button");
    _inviteSentIcon = Get<Shape>("friend/parts/invite/sent");
    _titleLabel = Get<Label>("title");
    _emptyLabel = Get<Label>("empty");

    _verifiedBadge->SetTooltipTarget(*overlay.Panel());
    _avatar->OnClicked.Add(*this, [this] { OnClicked.Raise(*this); });
    _acceptButton->OnClick.Add(*this, [this] { OnAcceptClick(); });
    _rejectButton->OnClick.Add(*this, [this] { OnRejectClick(); });
    _inviteButton->OnClick.Add(*this, [this] { OnInviteClick(); });
}

void OverlayFriendsItem::ShowOnly(const Component& part)
{
    for (const Component* one :
         {static_cast<Component*>(_friendContainer.Get()), static_cast<Component*>(_titleLabel.Get()),
          static_cast<Component*>(_emptyLabel.Get())})
        one->Self().SetActive(one == &part);
}

// _type stays as it was; with both optionals empty, Shown reports user -1 and an empty key.
void OverlayFriendsItem::Unload()
{
    _avatar->Unload();
    _friendData.reset();
    _gameData.reset();
}

void OverlayFriendsItem::Load(std::string_view text, Type type)
{
    // Without this, Shown would still name the player of the former entry, and the list could not
    // match a title with itself.
    Unload();
    _type = type;
    Label& label = type == Type::Title ? *_titleLabel : *_emptyLabel;
    label.SetText(text);
    ShowOnly(label);
}

void OverlayFriendsItem::Load(const ZorvPlayerData& player, Type type, const std::string& inviteGameID)
{
    // Shown and both request buttons look at _gameData first, so an invite left from the former
    // entry would win over this player.
    _gameData.reset();
    _type = type;
    _friendData = player;
    _inviteGameID = inviteGameID;
    _requestContainer->SetActive(type == Type::FriendRequest);
    _acceptButton->Self().SetActive(true);
    _inviteContainer->SetActive(type == Type::Invite);
    if (type == Type::Invite) ShowInvite();
    SetInfo(player);
}

void OverlayFriendsItem::Load(const ZorvGameInviteData& invite)
{
    _friendData.reset();
    _type = Type::GameRequest;
    _gameData = invite;
    _requestContainer->SetActive(true);
    // Without a handler the invite can only be declined; the hidden button is what keeps
    // OnAcceptClick from calling an empty one.
    _acceptButton->Self().SetActive(bool(OverlayFriends::acceptGameInvite));
    _inviteContainer->SetActive(false);
    SetInfo(invite.FromUser);
}

void OverlayFriendsItem::SetInfo(const ZorvPlayerData& player)
{
    // The clock restarts only when the row turns to another entry. Loading the same one again, as
    // scrolling and refreshing do, keeps _shownAt, so its buttons do not go dead once more. _type
    // and the data must be set by now.
    if (std::exchange(_lastShown, Shown()) != Shown()) _shownAt = Clock::Real();
    ShowOnly(*_friendContainer);
    const AvatarData& looks = player.Customization().Looks();
    _avatar->SetData(looks.AvatarID(), looks.ColorID());
    _tint->SetColor(glm::vec4(glm::vec3(looks.Color().ui), player.Online() ? tintThere : tintAway));
    _onlineIcon->SetStyle(player.Online() ? "online-light" : "offline-light");
    _country->Initialize(player.Country());
    _nameLabel->SetText(player.DisplayName()); // which reads no tags
    _verifiedBadge->Initialize(&player.VIP());
    _platformIcon->SetActive(player.HasPlatform(ZorvPlayerData::Platform::Steam));
    const bool isAway = !player.Online() && player.LastOnline() != 0;
    _timeLabel->Self().SetActive(isAway);
    if (isAway)
        _timeLabel->SetText(TranslationData::copy().ui_friends_lastOnline()->Vars(
            "<b>" + GetTime(player.GetLastOnlineTime()) + "</b>"));
}

std::string OverlayFriendsItem::GetTime(DateTime time)
{
    constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
    const int64_t seconds = (NetworkTime::UtcNow() - time).Ticks() / TimeSpan::ticksPerSecond;
    const auto& copy = TranslationData::copy();
    // Units are cut, not rounded, and never fall below 1: 30 seconds give 1 minute, 7199 seconds 1
    // hour, 90000 seconds 1 day. A time in the future makes seconds negative and gives 1 minute
    // too.
    const auto tell = [seconds](int64_t unit, const DTranslation* name) {
        return std::to_string(std::max<int64_t>(1, seconds / unit)).append(name->copy());
    };
    if (seconds < hour) return tell(minute, copy.ui_friends_lastOnline_minute());
    if (seconds < day) return tell(hour, copy.ui_friends_lastOnline_hour());
    return tell(day, copy.ui_friends_lastOnline_day());
}

OverlayFriendsItem::Entry OverlayFriendsItem::Shown() const
{
    // The key tells two invites from the same user apart.
    if (_gameData) return {_type, _gameData->FromUser.UserID(), _gameData->Key};
    return {_type, _friendData ? _friendData->UserID() : -1, ""};
}

// The sent mark and the faded button belong to the player and the match, not to the row.
void OverlayFriendsItem::ShowInvite()
{
    using enum ZorvInvites::GameInviteSendStatus;
    // There is one record per player, the latest. One for another match counts as none, and
    // UnknownError then stands for an ordinary button that can be pressed: after an invitation to
    // one match, the same friend can be invited to the next.
    const auto found = playerInvites.find(_friendData->UserID());
    const auto status =
        found == playerInvites.end() || found->second.gameID != _inviteGameID ? UnknownError : found->second.status;
    const bool isSent = status == Sent || status == UserAlreadyInvited;
    _inviteButton->Self().SetActive(!isSent);
    _inviteButton->SetInteractable(status != UserNotAccepting);
    _inviteSentIcon->Self().SetActive(isSent);
}

bool OverlayFriendsItem::IsNew() const
{
    // A press 0.3 seconds after the row took a new entry is dropped, one after 0.5 seconds counts.
    // An answered request lets the next one move up under the pointer, where a second press would
    // hit it.
    constexpr double longestDoubleClick = 0.4;
    return Clock::Real() - _shownAt < longestDoubleClick;
}

void OverlayFriendsItem::OnAcceptClick()
{
    if (IsNew()) return;
    OverlayFriends::CloseNotice();
    // A copy, because _gameData is replaced or emptied if the handler's work leads to this row
    // being loaded anew.
    if (_gameData) return OverlayFriends::acceptGameInvite(std::string(_gameData->Key));
    if (_type != Type::FriendRequest) return;
    OpenSpinner();
    const UserQueryInfo query = UserQueryInfo::ByUserID(_friendData->UserID());
    Zorv::Friends().AddFriend(
        [row = Ref<OverlayFriendsItem>(this), query](const DServerApi& item, int error) {
            UIManager::overlay()->Spinner()->Close();
            std::string message;
            const auto status = ZorvFriends::GetAddFriendStatus(item, error, query, message);
            // Relies on the order of the enum: values up to Existing count as success, so a
            // friendship that exists already refreshes the list instead of showing an error.
            if (status > ZorvFriends::FriendAddStatus::Existing)
                ShowError(message);
            else if (row)
                row->OnRefreshed.Raise(*row);
        },
        query);
}

void OverlayFriendsItem::OnRejectClick()
{
    if (IsNew()) return;
    OverlayFriends::CloseNotice();
    // Both kinds of refusal end here. The row may be gone when the answer comes, so the Ref is
    // tested, while the spinner closes either way.
    const auto answer = [row = Ref<OverlayFriendsItem>(this)](bool isDone) {
        UIManager::overlay()->Spinner()->Close();
        if (isDone && row) row->OnRefreshed.Raise(*row);
    };
    if (_gameData) {
        OpenSpinner();
        Zorv::Invites().DeclineGameInvite([answer](const DServerApi&, int error) { answer(error == SUCCESS); },
                                          _gameData->Key);
    } else if (_type == Type::FriendRequest) {
        OpenSpinner();
        Zorv::Friends().RemoveFriend(
            [answer](const DServerApi&, int error) {
                answer(error == SUCCESS);
                if (error != SUCCESS && UIManager::current) UIManager::current->HandleError(error);
            },
            _friendData->UserID());
    }
}

void OverlayFriendsItem::OnInviteClick()
{
    if (_type != Type::Invite) return;
    OpenSpinner();
    // Player and match are copied now, as the row may show somebody else when the answer comes.
    Zorv::Invites().SendGameInvite(
        [row = Ref<OverlayFriendsItem>(this), player = *_friendData, gameID = _inviteGameID](const DServerApi&,
                                                                                             int error) {
            if (row) row->OnInviteSent(player, gameID, error);
        },
        UserQueryInfo::ByUserID(_friendData->UserID()));
}

void OverlayFriendsItem::OnInviteSent(const ZorvPlayerData& player, const std::string& gameID, int error)
{
    using enum ZorvInvites::GameInviteSendStatus;
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Spinner()->Close();
    std::string message;
    const auto status = ZorvInvites::GetGameInviteSendStatus(player.DisplayName(), error, message);
    // Stored before OnRefreshed, whose reload runs ShowInvite and reads this record. That reload
    // also replaces _friendData, so player must not refer to it; the caller passes the copy held
    // by its callback.
    playerInvites[player.UserID()] = {gameID, status};
    OnRefreshed.Raise(*this);
    if (status == Sent || status == UserAlreadyInvited)
        overlay.Popup()->Open(OverlayPopup::Type::Info, TranslationData::copy().popup_friendsInvite(),
                              {Literal(player.DisplayName())});
    else
        ShowError(message);
}
