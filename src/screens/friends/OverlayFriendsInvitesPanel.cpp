/*
 * Fills one scrolling list with two sections, friend requests and then game invites. EntryCount
 * flattens both into _invites, and LoadEntry hands one element of it to a row by index. While the
 * panel is open, a change in either source makes the base class count and load again, with the
 * rows gliding to their new places.
 */
#include "screens/friends/OverlayFriendsInvitesPanel.h"
#include "data/TranslationData.h"
#include "screens/friends/OverlayFriends.h"

void OverlayFriendsInvitesPanel::Open()
{
    OverlayFriendsListPanel::Open();
    _overlay->SetTitle(TranslationData::copy().ui_friends_title());
    _overlay->SetTabsVisible(true);
    _overlay->SetAddFriendsVisible(true);
    // Either event rebuilds both sections, since the length of the first decides where the second
    // begins.
    _friendsChanged = Zorv::Friends().OnFriendRequestsChanged.Add([this] { RearrangeItems(); });
    _gamesChanged = Zorv::Invites().OnGameInvitesChanged.Add([this] { RearrangeItems(); });
}

void OverlayFriendsInvitesPanel::Close()
{
    OverlayFriendsListPanel::Close();
    _friendsChanged.Clear();
    _gamesChanged.Clear();
}

int OverlayFriendsInvitesPanel::EntryCount()
{
    const auto& copy = TranslationData::copy();
    // Two requests and no game invites give five elements: title, player, player, title, empty
    // line. Player and invite elements point into the source lists, so a changed source needs a
    // new count before the next LoadEntry.
    _invites.clear();
    const auto addSection = [this](const DTranslation* title, const DTranslation* nobody, const auto& entries) {
        _invites.emplace_back(Line{Type::Title, OverlayFriends::WithCount(title, entries.size())});
        if (entries.empty()) _invites.emplace_back(Line{Type::Empty, std::string(nobody->copy())});
        for (const auto& entry : entries) _invites.emplace_back(&entry);
    };
    addSection(copy.ui_friends_invites_friendsTitle(), copy.ui_friends_invites_noFriends(),
               Zorv::Friends().FriendRequests());
    addSection(copy.ui_friends_invites_gamesTitle(), copy.ui_friends_invites_noGames(), Zorv::Invites().GameInvites());
    return int(_invites.size());
}

void OverlayFriendsInvitesPanel::LoadEntry(int entry, OverlayFriendsItem& item)
{
    const InviteData& invite = _invites[std::size_t(entry)];
    if (const auto* line = std::get_if<Line>(&invite))
        item.Load(line->text, line->type);
    else if (const auto* player = std::get_if<const ZorvPlayerData*>(&invite))
        item.Load(**player, Type::FriendRequest, "");
    else
        item.Load(*std::get<const ZorvGameInviteData*>(invite));
}
