/*
 * Lists the friends with their counts above, either as plain rows or as rows with an invite
 * button, and removes one after a confirmation. Open picks the row type and the match, fills the
 * header and subscribes to OnFriendsChanged; the base class pulls the entries through EntryCount
 * and LoadEntry on its next Step. A removal does not touch the list itself, which follows when
 * that event comes.
 */
#include "screens/friends/OverlayFriendsMainPanel.h"
#include "core/ZorvErrorCode.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "screens/friends/OverlayFriends.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void OverlayFriendsMainPanel::Initialize(OverlayFriends& overlay)
{
    OverlayFriendsListPanel::Initialize(overlay);
    _friendsLabel = Get<Label>("count");
    _onlineLabel = Get<Label>("online");
    // The same object that the base class scrolls; hiding it takes all rows away at once.
    _list = Get("scroller");
    _nobody = Get("empty");
}

void OverlayFriendsMainPanel::Open()
{
    OverlayFriendsListPanel::Open();
    _overlay->SetTitle(TranslationData::copy().ui_friends_title());
    _overlay->SetTabsVisible(true);
    _overlay->SetAddFriendsVisible(true);
    // Row type and match are read once here, so another target or match takes effect with the next
    // Open.
    _itemType = _overlay->Target() == OverlayFriends::Type::Invite ? Type::Invite : Type::Friend;
    _inviteGameID = MatchHost::Session().gameID;
    RefreshHeader();
    _changed = Zorv::Friends().OnFriendsChanged.Add([this] {
        RefreshHeader();
        RearrangeItems();
    });
}

void OverlayFriendsMainPanel::Close()
{
    OverlayFriendsListPanel::Close();
    _changed.Clear();
}

void OverlayFriendsMainPanel::RefreshHeader()
{
    const auto& copy = TranslationData::copy();
    const std::size_t count = Zorv::Friends().Friends().size();
    _friendsLabel->SetText(OverlayFriends::WithCount(copy.ui_friends_main_title(), count));
    _onlineLabel->SetText(
        std::to_string(Zorv::Friends().FriendOnlineCount()).append(" ").append(copy.ui_friends_main_online()->copy()));
    for (const Ref<Label>& label : {_friendsLabel, _onlineLabel}) label->Self().SetActive(count > 0);
    _list->SetActive(count > 0);
    _nobody->SetActive(count == 0);
}

int OverlayFriendsMainPanel::EntryCount()
{
    // The pointers are kept for LoadEntry, so the count and the rows come from the same snapshot.
    _friends = Zorv::Friends().GetFriends();
    return int(_friends.size());
}

void OverlayFriendsMainPanel::LoadEntry(int entry, OverlayFriendsItem& item)
{
    item.Load(*_friends[std::size_t(entry)], _itemType, _inviteGameID);
}

void OverlayFriendsMainPanel::PromptRemoveFriend(const ZorvPlayerData& player)
{
    // The ID is captured by value, since the answer comes later and player need not live that
    // long.
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true,
                                        [this, userID = player.UserID()](OverlayPopup::Response response) {
                                            if (response == OverlayPopup::Response::Confirm) RemoveFriend(userID);
                                        },
                                        TranslationData::copy().ui_friends_removeConfirmation(),
                                        {Literal(player.DisplayName())});
}

// The friends tell of the change themselves.
void OverlayFriendsMainPanel::RemoveFriend(int64_t userID)
{
    UIManager::overlay()->Spinner()->Open(false, true, TranslationData::copy().ui_settings_spinner_processing());
    // The callback captures nothing of the panel, so it does not depend on the panel still being
    // open or alive.
    Zorv::Friends().RemoveFriend(
        [](const DServerApi&, int error) {
            UIManager::overlay()->Spinner()->Close();
            if (error != SUCCESS && UIManager::current) UIManager::current->HandleError(error);
        },
        userID);
}
