/*
 * Keeps the state of one land and answers questions about its surroundings. Most setters write
 * their field first, then raise a shared change counter or tell the watcher, and repeat the change
 * on the mirror if it still differs. Since the field is already written, the mirror's call back
 * finds equal values and the exchange ends. The questions about neighbours read the links that
 * FindLinks builds from the map, so these must be up to date before the answers count.
 */
#include "match/board/Territory.h"
#include "core/settings/Config.h"
#include "core/values/ArrayUtil.h"
#include "core/values/IntUtil.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/Map.h"
#include "match/board/Region.h"
#include "match/host/MatchMapFeedback.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include <algorithm>
#include <climits>
#include <fmt/format.h>

std::vector<Territory*> Territory::activeCountries;

namespace {
// Negating INT_MIN would overflow, so it becomes INT_MAX; -5 simply becomes 5.
int Magnitude(int units)
{
    return units >= 0 ? units : units == INT_MIN ? INT_MAX : -units;
}

// While somebody attacks, the conquest itself spreads the new colour.
bool IsAttackShown()
{
    GameControl* game = GameManager::game();
    return game && game->mode() == GameControl::eMode::combat && MatchHost::MapFeedback().SelectionCount() == 2;
}

// Adding twice leaves one entry and removing an absent one does nothing, so setters may call this
// even when their value hasn't changed.
void SetListed(std::vector<Territory*>& list, Territory* territory, bool isListed)
{
    if (!isListed)
        std::erase(list, territory);
    else if (!ArrayUtil::Contains(list, territory))
        list.push_back(territory);
}
} // namespace

// Without info the id is -1, and methods that read the name or the map's links must not be called.
Territory::Territory(const MapTerritoryInfo* info) : _info(info), _id(info ? info->id : -1)
{
    ++_ownerChanges; // a new board
}

std::string Territory::IDText() const
{
    return IntUtil::ToString(_id);
}

std::string Territory::GetName(eLanguage language) const
{
    return _info->GetDisplayName(language);
}

// The former owner is noted before the field is overwritten. A land that loses its owner also
// loses its selection.
void Territory::SetPlayer(::Player* player)
{
    _prevPlayer = _player;
    _player = player;
    ++_ownerChanges;
    if (!player) SetSelected(false);
    if (!IsAttackShown()) ShowColors(true);
    if (_mirror && _mirror->_player != player) _mirror->SetPlayer(player);
}

bool Territory::IsOfHorde() const
{
    return _player && _player->IsHorde();
}

// SetPlayer moves the seat into the previous owner, so the loop that clears previous owners has to
// come after it, on this land and its mirror alike.
void Territory::Forget(const ::Player& seat)
{
    if (_player == &seat) SetPlayer(nullptr);
    for (Territory* one : {this, _mirror})
        if (one && one->_prevPlayer == &seat) one->_prevPlayer = nullptr;
}

void Territory::SetUnits(int units)
{
    _units = Magnitude(units);
    ++_unitChanges;
    if (_mirror && _mirror->_units != _units) _mirror->SetUnits(_units);
}

void Territory::SetPendingUnits(int units)
{
    _pendingUnits = Magnitude(units);
}

void Territory::SetIsCapital(bool value)
{
    _isCapital = value;
    ++_ownerChanges;
}

void Territory::SetBlocker(bool value)
{
    // Read before the field is overwritten; links are searched anew only after a real change, as
    // that walks the whole map.
    bool isChanged = _isBlocker != value;
    _isBlocker = value;
    ++_ownerChanges;
    if (_mirror && _mirror->_isBlocker != value) _mirror->SetBlocker(value);
    // Only main territories enter the map's list. A call on the mirror still gets there, because
    // it passes the value on to the main one.
    if (_map && !_isMirror) SetListed(_map->_blocked, this, value);
    if (value) {
        SetPlayer(nullptr);
        SetUnits(0);
    }
    if (isChanged) OnMarkChanged();
}

void Territory::SetPortal(bool value)
{
    bool isChanged = _isPortal != value;
    _isPortal = value;
    if (_mirror && _mirror->_isPortal != value) _mirror->SetPortal(value);
    if (_map && !_isMirror) SetListed(_map->_portals, this, value);
    if (isChanged) OnMarkChanged();
}

void Territory::OnMarkChanged()
{
    // Links come first, so a watcher that redraws already finds the new neighbours.
    UpdateLinks();
    ShowColors(true);
}

::Player* Territory::OriginalCapitalOwner() const
{
    if (!GameManager::game()) return nullptr;
    for (::Player* player : GameManager::players)
        if (player->OriginalCapital() == this) return player;
    return nullptr;
}

bool Territory::IsMaxTroops() const
{
    // Without a cap the answer below is -1, not 0, so such a land is never full.
    return MaximumAddableTroops() == 0;
}

// Pending units take up room too: with a cap of 100, 70 units and 20 pending, 10 can still come. A
// land above the cap gives 0, which keeps -1 free to mean no cap.
int Territory::MaximumAddableTroops() const
{
    int cap = GameManager::TroopCap();
    return cap < 0 ? -1 : std::max(0, cap - _units - _pendingUnits);
}

int Territory::Fitting(int units) const
{
    int addable = MaximumAddableTroops();
    return addable < 0 ? units : std::min(units, addable);
}

int Territory::CountEnemies() const
{
    return int(std::ranges::count_if(_links, [this](const Territory* link) { return link->_player != _player; }));
}

TerritoryList Territory::Enemies() const
{
    return EnemiesOf(_player);
}

// Compares owners only, so for a null player it returns the claimed neighbours, and for a real one
// the unclaimed are included.
TerritoryList Territory::EnemiesOf(const ::Player* player) const
{
    TerritoryList enemies;
    for (Territory* link : _links)
        if (link->_player != player) enemies.push_back(link);
    return enemies;
}

TerritoryList Territory::FortifyCountries(const ::Player* player) const
{
    TerritoryList own;
    for (Territory* link : _links)
        if (link->_player == player) own.push_back(link);
    return own;
}

// Looks through the whole region, linked or not, and leaves out blockers, which nobody can own.
TerritoryList Territory::EnemiesContinent() const
{
    TerritoryList enemies;
    for (Territory* territory : _region->Territories())
        if (!territory->_isBlocker && territory->_player != _player) enemies.push_back(territory);
    return enemies;
}

int Territory::CountEnemyUnits() const
{
    int units = 0;
    for (const Territory* link : _links)
        if (link->_player != _player) units += link->_units;
    return units;
}

int Territory::MaxEnemyUnits() const
{
    int most = 0;
    for (const Territory* link : _links)
        if (link->_player != _player) most = std::max(most, link->_units);
    return most;
}

bool Territory::OwnerOwnsContinent() const
{
    return _region->GetTerritoryOwnedCount(_player) >= _region->UnblockedTerritoryCount();
}

bool Territory::IsVisible() const
{
    GameControl* game = GameManager::game();
    if (!game || !GameManager::isFogOfWar || _isBlocker) return true;
    return IsVisibleToPlayer(game->devicePlayer(), true);
}

bool Territory::IsVisibleToPlayer(const ::Player* player, bool checkAlliance) const
{
    GameControl* game = GameManager::game();
    if (!game || !GameManager::isFogOfWar || !player || _isBlocker) return true;
    // UpdateLinks passes mirrors over, so the main territory answers for both.
    if (_isMirror) return _mirror->IsVisibleToPlayer(player, checkAlliance);

    const ::Player* onTurn = game->player();
    if (player->isSpectator || player->isDefeated()) {
        // Who is out of the match looks over the shoulder of whoever is on turn.
        if (onTurn == player || onTurn == game->devicePlayer()) return false;
        return IsVisibleToPlayer(onTurn, false);
    }
    // While lands are claimed, neighbours reveal nothing: an owned land is seen by its owner, a
    // free one by whoever is on turn.
    if (game->mode() == GameControl::eMode::claim) return _player ? _player == player : onTurn == player;
    if (Config::setupGameType() == eGameSetupType::localGroup && onTurn && onTurn->isCurrentlyAI()) return false;
    if (_player == player || !FortifyCountries(player).empty()) return true;
    if (!checkAlliance || !player->isDevice()) return false;
    // Allies are asked without their own alliances, so sight passes on by one step and two allies
    // can't ask each other endlessly.
    return std::ranges::any_of(GameManager::players, [&](::Player* ally) {
        return ally != player && !ally->isAi() && !ally->isDefeated() && !ally->isSpectator &&
               player->HasAlliance(ally) && IsVisibleToPlayer(ally, false);
    });
}

bool Territory::IsLinked(const Territory& other) const
{
    return ArrayUtil::Contains(_links, &other);
}

// Both sides must list each other; a link given by one side alone is logged and counts as none.
bool Territory::IsNeighbour(const Territory& other) const
{
    bool isListed = _info->IsLinked(other._id), isListedThere = other._info->IsLinked(_id);
    if (isListed != isListedThere)
        Log::Warning(fmt::format("One-way territory link found | Map: {} | Territory A: {} ({}) | Territory B: {} ({})",
                                 _map->ID(), _info->DisplayName(), _id, other._info->DisplayName(), other._id));
    return isListed && isListedThere;
}

void Territory::FindLinks()
{
    _links.clear();
    for (Territory* other : _map->Territories()) {
        if (other == this) continue;
        // Portals join only lands that are no neighbours on the map. Neighbours with a blocker
        // between them stay apart, even if both are portals.
        bool isLinked = IsNeighbour(*other) ? !_isBlocker && !other->_isBlocker : _isPortal && other->_isPortal;
        if (isLinked) _links.push_back(other);
    }
    if (!_mirror || _info->links.empty()) return;
    // The last link in the map's data is moved to the end while the others keep their order: if it
    // is 5, found links 2, 5, 9 become 2, 9, 5.
    const auto beyond = std::ranges::find(_links, _info->links.back(), &Territory::_id);
    if (beyond != _links.end()) std::rotate(beyond, beyond + 1, _links.end());
}

// Only lands that disagree about the link search again. The linking rule is the same from both
// sides, so afterwards the pair agrees and the recursion runs out.
void Territory::UpdateLinks()
{
    if (!_map || _isMirror) return;
    FindLinks();
    for (Territory* other : _map->Territories())
        if (other != this && IsLinked(*other) != other->IsLinked(*this)) other->UpdateLinks();
}

void Territory::ShowColors(bool tween)
{
    if (watcher) watcher->OnColorsChanged(tween);
}

void Territory::SetSelected(bool value)
{
    SetFlag(&Territory::_selected, value);
}

void Territory::SetHighlighted(bool value)
{
    SetFlag(&Territory::_highlighted, value);
}

void Territory::SetHovered(bool value)
{
    SetFlag(&Territory::_hovered, value);
}

void Territory::SetGrid(bool value)
{
    SetFlag(&Territory::_grid, value);
}

// One path for all four flags, chosen by member pointer, so that none can miss the watcher or the
// mirror.
void Territory::SetFlag(bool Territory::* flag, bool value)
{
    this->*flag = value;
    if (watcher) watcher->OnFlagsChanged();
    if (_mirror && _mirror->*flag != value) _mirror->SetFlag(flag, value);
}
