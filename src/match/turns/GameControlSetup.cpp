// The board before the first round: portals, blockers, the first units and the deal.
#include "core/values/ArrayUtil.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/AIPathFinding.h"
#include "match/board/MapManager.h"
#include "match/host/MatchMapFeedback.h"
#include "match/turns/GameControl.h"
#include <algorithm>

namespace {
// Portals and blockers of a board.
int MarkCount()
{
    // Up to 32 territories give 2 marks, and every full 8 beyond that one more: 42 territories
    // give 10 / 8 + 2 = 3.
    constexpr int smallBoard = 32, territoriesForMark = 8, leastMarks = 2;
    return std::max(int(MapManager::Map()->Territories().size()) - smallBoard, 0) / territoriesForMark + leastMarks;
}

// Each candidate is drawn at most once, whether it is then accepted or not, which is what ends the
// loops that call this. The list must not be empty.
Territory* DrawOut(TerritoryList& candidates)
{
    Territory* drawn = ToolsRandom::Random(candidates);
    std::erase(candidates, drawn);
    return drawn;
}

// In map order, so that a match that is resumed knows them in the same order.
void Mark(const TerritoryList& chosen, void (Territory::*mark)(bool))
{
    for (Territory* territory : MapManager::Map()->Territories())
        if (ArrayUtil::Contains(chosen, territory)) (territory->*mark)(true);
    MatchHost::MapFeedback().OnUpdate();
}

// Whether the board stays whole and every continent playable with these blockers, the last of which is new.
bool IsBlockable(const TerritoryList& blocked)
{
    constexpr int leastFree = 2;
    const Territory& candidate = *blocked.back();
    auto isFree = [&](const Territory* territory) { return !ArrayUtil::Contains(blocked, territory); };
    // Only the new blocker's region can have lost a free territory, so the others needn't be
    // counted again.
    if (std::ranges::count_if(candidate.Region()->Territories(), isFree) < leastFree) return false;
    // A way through the new blocker enters and leaves by its neighbours. If these still reach each
    // other without it, the rest of the board stays connected, as the earlier blockers passed the
    // same test.
    for (const Territory* from : candidate.Links())
        for (const Territory* to : candidate.Links())
            if (from != to && !MapManager::IsConnected(from, to, blocked)) return false;
    return true;
}
} // namespace

// The first candidate is accepted without a test, as there is no portal to be far from. When the
// candidates run out, the board gets fewer portals than planned. They are marked only at the end,
// so the searches run before any of the new portals exists.
void GameControl::SetupPortalTerritories()
{
    constexpr int leastDistance = 4;
    if (GameManager::portals != ePortals::On) return;
    TerritoryList candidates = TerritoryList::Of(MapManager::Map()->UnblockedCountries()), accepted;
    const auto count = std::size_t(MarkCount());
    while (accepted.size() < count && !candidates.empty()) {
        Territory* candidate = DrawOut(candidates);
        // One search for all of them may end at another one than the nearest.
        auto isFar = [candidate](Territory* portal) {
            auto path = AIPathFinding::SearchBest(AIPathFinding::eMode::any, candidate, {&portal, 1});
            // No path counts as not far enough, so a portal can't land where the others are out of
            // reach.
            return path && path->steps() >= leastDistance;
        };
        if (std::ranges::all_of(accepted, isFar)) accepted.push_back(candidate);
    }
    Mark(accepted, &Territory::SetPortal);
}

// Leaves out territories that are portals, so it has to run after SetupPortalTerritories when both
// are in play.
void GameControl::SetupBlockedTerritories()
{
    if (!GameManager::isBlockers) return;
    TerritoryList candidates, blocked;
    for (Territory* territory : MapManager::Map()->UnblockedCountries())
        if (!territory->IsPortal()) candidates.push_back(territory);
    const auto count = std::size_t(MarkCount());
    while (blocked.size() < count && !candidates.empty()) {
        // Added before the test because IsBlockable takes the last entry as the new one. A
        // rejected territory isn't tried again, so there may be fewer blockers than planned.
        blocked.push_back(DrawOut(candidates));
        if (!IsBlockable(blocked)) blocked.pop_back();
    }
    Mark(blocked, &Territory::SetBlocker);
}

void GameControl::SetupPlayerUnits()
{
    constexpr int mostPlayers = 6, mostUnits = 40, unitsLessForPlayer = 5;
    int seats = GameManager::PlayerCount() - int(std::ranges::count_if(GameManager::players, &::Player::IsHorde));
    if (seats < 2 || seats > mostPlayers) return;
    int territories = MapManager::Map()->UnblockedCountryCount();
    // Two players get 40 units each and every further one lowers that by 5, but together they must
    // be able to claim the whole board. Three on 42 territories get max(35, 14) = 35; six on 150
    // get max(20, 25) = 25, as the division rounds up.
    int units = std::max(mostUnits - unitsLessForPlayer * (seats - 2), (territories + seats - 1) / seats);
    for (::Player* player : GameManager::players) player->SetUnits(player->IsHorde() ? 0 : units);
}

// Each deal starts over on a cleared board with fresh units, because SetupTerritories spends them.
// The tenth deal stands even when it isn't fair.
void GameControl::StartAutoSetup()
{
    constexpr int mostDeals = 10;
    for (int deal = 0; deal < mostDeals; ++deal) {
        SetMode(eMode::claim);
        MapManager::Clear(false);
        SetupPlayerUnits();
        SetupTerritories();
        if (IsDealFair()) return;
    }
}

// Nobody starts with a whole continent.
bool GameControl::IsDealFair() const
{
    return std::ranges::none_of(MapManager::Map()->Regions(), [](const Region* region) {
        // A region with a single territory is left out, since whoever claims it always owns it
        // whole.
        return region->UnblockedTerritoryCount() >= 2 && region->Owner();
    });
}

void GameControl::SetupTerritories()
{
    const auto& players = GameManager::players;
    const ::Map& map = *MapManager::Map();
    const TerritoryList all = TerritoryList::Of(map.UnblockedCountries());
    std::vector<TerritoryList> candidates(players.size(), all);

    int mostUnits = 0;
    for (const ::Player* player : players) mostUnits = std::max(mostUnits, player->Units());
    // Bounds the loop by one step for each territory and each unit, so that it ends even if the
    // turns never report an end. Three players with 35 units on 42 territories get 42 + 105 = 147
    // steps.
    const int mostSteps = int(all.size()) + mostUnits * int(players.size());
    for (int step = 0; step < mostSteps; ++step) {
        auto seat = std::size_t(std::ranges::find(players, _player) - players.begin());
        if (seat == players.size()) return Log::Error("Player is null!");
        if (countEmptyCountries()) {
            // Once a player's own list is empty, even spared territories are open to them;
            // otherwise the last ones might never be claimed.
            Territory* drawn = ToolsRandom::Random(
                candidates[seat].empty() ? TerritoryList::Of(map.UnclaimedCountries()) : candidates[seat]);
            if (Claim(drawn)) {
                // Claimed land leaves every list, but only the claimer can have come within one
                // territory of a continent, so only that list is checked.
                for (TerritoryList& list : candidates) std::erase(list, drawn);
                SpareContinent(*drawn->Region(), candidates[seat]);
            }
        } else {
            if (!countSpareUnits() && _mode == eMode::claim) return;
            if (_player->Units() < 1) continue;
            Claim(ToolsRandom::Random(_player->countriesOwn()));
        }
        if (!Next(true)) return;
    }
}

// Whoever could complete a continent with its last free territory leaves that to others.
void GameControl::SpareContinent(const Region& region, TerritoryList& candidates) const
{
    if (region.UnclaimedTerritoryCount() != 1) return;
    // With 3 of 4 territories held and the fourth free, that fourth one is struck from the
    // player's list.
    if (region.GetTerritoryOwnedCount(_player) != region.UnblockedTerritoryCount() - 1) return;
    std::erase_if(candidates,
                  [&](const Territory* territory) { return territory->Region() == &region && !territory->Player(); });
}

void GameControl::OnAutoSetupComplete()
{
    if (_player && _player == firstPlayer()) StartTurn();
}
