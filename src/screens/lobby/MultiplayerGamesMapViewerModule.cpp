/*
 * Keeps the list of matches behind the browser's cards and decides which match each card shows.
 * New listings come in through RoomsChanged, are merged into _currentRooms by UpdateRoomList, and
 * reach a card through Load. Merging never removes an entry, so the index of the chosen match
 * stays valid while listings come and go. Only Reset and Exit empty the list. Changes that arrive
 * during a card animation are put off until it ends.
 */
#include "screens/lobby/MultiplayerGamesMapViewerModule.h"
#include "core/settings/Config.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Selectable.h"
#include "network/room/RoomInfoExtentions.h"
#include "screens/lobby/MultiplayerGamesMapViewerItem.h"
#include "screens/lobby/MultiplayerGamesScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/Ticker.h"
#include <algorithm>

void MultiplayerGamesMapViewerModule::Init()
{
    MapViewerBaseModule::Init();
    _counter = Get("counter");
    _focus = Get("focus");
    noGamesPanel = Get("bgNoGames");
    noGamesText = Get<Label>("bgNoGames/txtDescription");
    mapTicker->Init(-1, -1, -1);
}

void MultiplayerGamesMapViewerModule::Enter()
{
    MapViewerBaseModule::Enter();
    noGamesText->SetText(UICopy::Row(Config::SetupIsFriends() ? "ui_gameSelect_CreateGame_description"
                                                              : "ui_gameSelect_CreateGame_description_Strangers")
                             ->copy());
}

void MultiplayerGamesMapViewerModule::Exit()
{
    MapViewerBaseModule::Exit();
    // The next listings then count as the first ones again in RoomsChanged. Unlike Reset, this
    // keeps currentMapIndex.
    _currentRooms.clear();
}

void MultiplayerGamesMapViewerModule::OnUpdate()
{
    MapViewerBaseModule::OnUpdate();
    // RoomsChanged dropped a list while the cards moved, so the screen is asked to deliver again.
    // The flag is cleared by the next RoomsChanged that finds the cards at rest.
    if (_hasMissedChange && !IsAnimating()) UIManager::multiplayerGames()->OnRoomsChanged();
}

MapViewerBaseItem* MultiplayerGamesMapViewerModule::InstantiateMap(MapViewerBaseItem& original)
{
    // A copy of the original has the same card type, which the cast in Load relies on.
    return original.Self().Clone(original.Self().Parent()).Get<MapViewerBaseItem>();
}

void MultiplayerGamesMapViewerModule::Reset()
{
    currentMapIndex = 0;
    _currentRooms.clear();
    itemsCount = 0;
}

std::string MultiplayerGamesMapViewerModule::GetCurrentRoom() const
{
    const bool isInside = currentMapIndex >= 0 && currentMapIndex < int(_currentRooms.size());
    return isInside ? _currentRooms[std::size_t(currentMapIndex)].roomInfo.name : std::string();
}

Selectable* MultiplayerGamesMapViewerModule::Focus() const
{
    return _focus->IsActive() ? _focus->Get<Selectable>() : nullptr;
}

bool MultiplayerGamesMapViewerModule::IsCurrentAvailable() const
{
    // An empty name also stands for an index outside the list, so this test must come first to
    // guard the access after it.
    return !GetCurrentRoom().empty() && _currentRooms[std::size_t(currentMapIndex)].isAvailable;
}

static bool IsSame(const RelayListing& one, const RelayListing& other)
{
    using Info = RoomInfoExtentions;
    const std::string key = Info::GetShareKey(one);
    const int64_t host = Info::GetUserId(one);
    // One match of name, share key or host is enough, so a match that returns under a new name
    // keeps its place. Empty keys and a host of 0 are left out, as two listings that both lack
    // them would seem the same.
    return one.name == other.name || (!key.empty() && key == Info::GetShareKey(other)) ||
           (host != 0 && host == Info::GetUserId(other));
}

void MultiplayerGamesMapViewerModule::UpdateRoomList(const std::vector<RelayListing>& newRooms)
{
    // Entries missing from the new list stay as unavailable. One that returns is refreshed at its
    // old index, and MAX_ROOMS holds back only entries that are new.
    for (CustomRoomInfo& entry : _currentRooms) entry.isAvailable = false;
    for (const RelayListing& room : newRooms) {
        auto known = std::ranges::find_if(_currentRooms,
                                          [&](const CustomRoomInfo& entry) { return IsSame(entry.roomInfo, room); });
        if (known != _currentRooms.end())
            *known = {true, room};
        else if (_currentRooms.size() < MAX_ROOMS)
            _currentRooms.push_back({true, room});
    }
}

void MultiplayerGamesMapViewerModule::RoomsChanged(const std::vector<RelayListing>& newRooms)
{
    _hasMissedChange = IsAnimating();
    if (_hasMissedChange) return;
    // Has to be worked out before the merge, which fills the list.
    const bool isFirst = _currentRooms.empty() && !newRooms.empty();
    UpdateRoomList(newRooms);
    itemsCount = int(_currentRooms.size());
    if (isFirst || _currentRooms.empty()) {
        SetMapIndex(currentMapIndex, true, isFirst, false);
    } else {
        // The chosen match keeps its index, so its card is just reloaded without moving to
        // another.
        Load(*GetCurrent(), currentMapIndex, true); // in its place
        ValidateArrows();
        OnRoomIndexUpdated.Raise();
    }
    ShowCount();
}

void MultiplayerGamesMapViewerModule::ShowCount()
{
    const bool hasRooms = itemsCount > 0;
    SetMapCount(hasRooms ? currentMapIndex + 1 : -1, hasRooms ? itemsCount : -1);
}

void MultiplayerGamesMapViewerModule::Load(MapViewerBaseItem& card, int index, bool current) const
{
    // An index outside the list gives an empty card, which is also how a browser without matches
    // is drawn.
    if (index < 0 || index >= int(_currentRooms.size())) return card.SetMapInfo(nullptr, false);
    const CustomRoomInfo& entry = _currentRooms[std::size_t(index)];
    static_cast<MultiplayerGamesMapViewerItem&>(card).SetRoomInfo(entry.roomInfo, entry.isAvailable, current);
}

// Beyond an end the list goes on at the other. Without any match the cards make room for a word about that.
void MultiplayerGamesMapViewerModule::ValidateMapIndex(int& index, bool)
{
    itemsCount = int(_currentRooms.size());
    const bool hasRooms = itemsCount > 0;
    _counter->SetActive(hasRooms);
    _focus->SetActive(hasRooms);
    noGamesPanel->SetActive(!hasRooms);
    // With five matches, -1 becomes 4 and 5 becomes 0. With none, both lines give 0, which Load
    // treats as outside the list.
    if (index < 0) index = std::max(itemsCount - 1, 0);
    if (index >= itemsCount) index = 0;
    // The card being left keeps the old index and the one coming in gets the corrected index. The
    // latter becomes the screen's active card.
    Load(*CurrentMap(), currentMapIndex, false);
    Load(*NextMap(), index, true);
    UIManager::multiplayerGames()->SetActiveMap(*NextMap());
}
