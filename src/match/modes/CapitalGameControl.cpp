/*
 * Puts a choice of capitals between the claim and the first regular turn. EndClaim switches to
 * capitalSelect, then each Next passes the choice to the next player until everybody with land has
 * a capital, and EndCapitalSelect leads over to deploying. SelectCapital only records a choice and
 * leaves the player on turn, so a Next has to follow it. Later the capitals count in the handout
 * of units.
 */
#include "match/modes/CapitalGameControl.h"
#include "core/settings/Config.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/modes/GameModes.h"
#include <algorithm>

bool CapitalGameControl::AllCapitalsSelected() const
{
    return std::ranges::all_of(GameManager::players, [](const ::Player* player) {
        // Players without land can't pick a capital, so waiting for them would never end the
        // selection.
        return player->OriginalCapital() || !player->CountriesOwnCount();
    });
}

bool CapitalGameControl::SelectCapital(Territory* country)
{
    if (_mode != eMode::capitalSelect || !_player || !country) return false;
    // The second test keeps a player from picking twice and collecting the extra units again.
    if (country->Player() != _player || _player->OriginalCapital()) return false;
    return ExecuteCapitalSelect(*country);
}

bool CapitalGameControl::ExecuteCapitalSelect(Territory& country)
{
    constexpr int capitalUnits = 3;
    // The units come on top of those that stand there: 4 become 7.
    country.SetUnits(country.Units() + capitalUnits);
    country.SetIsCapital(true);
    _player->SetOriginalCapital(&country);
    GameManager::UpdateState();
    return true;
}

void CapitalGameControl::EndClaim(bool isAutoSetup)
{
    SetMode(eMode::capitalSelect);
    Next(isAutoSetup);
}

bool CapitalGameControl::Next(bool isAutoSetup)
{
    // Read before the base call, which can change the mode. If the claim ends within it, EndClaim
    // has already called Next, and testing the new mode here would move on a second time.
    const eMode former = _mode;
    const bool result = GameControl::Next(isAutoSetup);
    return former == eMode::capitalSelect ? NextCapitalSelect(isAutoSetup) : result;
}

void CapitalGameControl::ForceNext()
{
    const eMode former = _mode;
    GameControl::ForceNext();
    if (former == eMode::capitalSelect) ForceNextCapitalSelect();
}

bool CapitalGameControl::NextCapitalSelect(bool isAutoSetup)
{
    if (AllCapitalsSelected()) {
        EndCapitalSelect(isAutoSetup);
        return false;
    }
    SetPlayer(nextPlayer(), !isAutoSetup);
    // Nothing is announced or sent during an automatic setup; OnAutoSetupComplete asks the player
    // on turn afterwards.
    if (isAutoSetup) return true; // the deal may not stand yet
    AskForCapital();
    MatchHost::Relay().RefreshState();
    MatchHost::Relay().Vibrate(*_player);
    GameManager::UpdateState();
    return true;
}

void CapitalGameControl::AskForCapital()
{
    constexpr double onlineDelay = 2; // until everybody sees the board
    if (!_player || _player->isAi()) return;
    if (!Config::SetupIsOnline() || _player != firstPlayer())
        return MatchHost::Announcements().ShowCapitalSelect(_player);
    Delay(*this, onlineDelay, [this] {
        // The player is looked up again after the delay, as the turn may have passed on or there
        // may be none by then.
        if (_player) MatchHost::Announcements().ShowCapitalSelect(_player);
    });
}

void CapitalGameControl::OnAutoSetupComplete()
{
    AskForCapital();
}

void CapitalGameControl::ForceNextCapitalSelect()
{
    // Picks one of the player's own territories at random, unless a capital stands already. If the
    // pick is refused, the turn stays where it is.
    if (!_player || _player->OriginalCapital() || SelectCapital(ZorvRandom::GetElement(_player->countriesOwn())))
        Next(false);
}

void CapitalGameControl::EndCapitalSelect(bool isAutoSetup)
{
    SetMode(eMode::deploy);
    MatchHost::Announcements().ShowCapitalInactive();
    EndTurn(isAutoSetup);
}

UnitHandoutInfo CapitalGameControl::GetHandoutUnitInfo(::Player& player)
{
    UnitHandoutInfo info = GameControl::GetHandoutUnitInfo(player);
    info.capitalCount = player.CapitalCount();
    // Three capitals held bring 6 units.
    info.capitalBonus = capitalUnitBonus * info.capitalCount;
    return info;
}

void CapitalGameControl::StartTurn()
{
    // Compared before the base call, with currentRound at 2, one below the round from which
    // CapitalMode lets capitals end the match.
    if (_player == firstPlayer() && GameManager::currentRound == CapitalMode::firstRound - 1)
        MatchHost::Announcements().ShowCapitalActive();
    GameControl::StartTurn();
}
