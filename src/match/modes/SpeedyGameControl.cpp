/*
 * Runs a match in cycles of five rounds, one placed by hand and four played automatically.
 * StartTurn picks the kind of turn from currentRound, and EndTurn passes to the next player and
 * calls StartTurn again, so the turns drive each other. Units placed by hand are kept as pending
 * and join the board when the first automated turn begins. A person's seat is lent to an AI for
 * the automated rounds and given back in the manual one.
 */
#include "match/modes/SpeedyGameControl.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include <algorithm>

namespace {
constexpr AI::Persona personaChoices[] = {AI::Persona::continental, AI::Persona::defensive, AI::Persona::stacker,
                                          AI::Persona::friendly, AI::Persona::aggressive};
constexpr int reinforcementFactor = 4; // they come so rarely
} // namespace

bool SpeedyGameControl::IsManualRound()
{
    // Rounds 0, 5 and 10 are manual, 1 to 4 and 6 to 9 automated.
    return GameManager::currentRound % AutomatedRounds == 0;
}

AI::Persona SpeedyGameControl::AutomatedPersona() const
{
    return personaChoices[_automatedPersona];
}

void SpeedyGameControl::SwapAutomatedPersona(int value)
{
    constexpr int last = int(std::size(personaChoices)) - 1;
    _automatedPersona += value;
    // Stepping past an end lands on the opposite end, however large the step: from 4, one on gives
    // 0; from 3, three on also gives 0, not 1.
    if (_automatedPersona < 0) _automatedPersona = last;
    if (_automatedPersona > last) _automatedPersona = 0;
}

void SpeedyGameControl::StartTurn()
{
    BeginRound();
    ClearHighlights();
    if (IsManualRound())
        StartTurnManual();
    else
        StartTurnAutomated();
    GameManager::UpdateState();
    MatchHost::Relay().RefreshState();
    GameManager::SaveOffline();
}

void SpeedyGameControl::StartTurnManual()
{
    // Only the device's own player needs time to place units; the turns of the others are run
    // through quickly.
    if (isDevicePlayer())
        ExitFastForward();
    else
        EnterFastForward();
    SetMode(eMode::deploy);
    AutomatePlayer(false);
    HandoutUnits();
    MatchHost::Screen().ReturnFocus();
}

void SpeedyGameControl::StartTurnAutomated()
{
    // Must come before any fighting, so that the units placed in the manual round take part in it.
    // The later automated turns find nothing pending.
    UpdatePendingUnits();
    // In the first of these rounds the new units fight at once; in the others there are none to place.
    SetMode(GameManager::currentRound % AutomatedRounds == 1 ? eMode::combat : eMode::deploy);
    AutomatePlayer(true);
    EnterFastForward();
}

void SpeedyGameControl::GoOn()
{
    // Takes up a turn that is already under way: automation and speed are set again, but no units
    // are handed out and the mode stays.
    if (!_player || _mode == eMode::claim) return;
    if (!IsManualRound()) AutomatePlayer(true);
    if (!IsManualRound() || !isDevicePlayer()) EnterFastForward();
}

void SpeedyGameControl::UpdatePendingUnits()
{
    // Goes over the whole map, not just the land of the player on turn, so everybody's placements
    // appear together before the first attack. A territory with 3 units and 5 pending ends with 8
    // and 0.
    for (Territory* country : MapManager::Map()->Territories()) {
        if (country->PendingUnits() < 1) continue;
        country->SetUnits(country->Units() + country->PendingUnits());
        country->SetPendingUnits(0);
    }
}

void SpeedyGameControl::AutomatePlayer(bool value)
{
    // AI seats have nothing to switch, and a seat already in the wanted state is left alone, so
    // this can be called repeatedly.
    if (_player->isAi() || _player->HasAutomatedAI() == value) return;
    if (!value) return _player->StopAutomation();
    _player->StartAutomation(false);
    // The persona is handed over only when automation starts; a swap made during it shows at the
    // next start.
    if (AI* ai = _player->automatedAi()) ai->SwapPersona(AutomatedPersona());
}

UnitHandoutInfo SpeedyGameControl::GetHandoutUnitInfo(::Player& player)
{
    constexpr int firstUnits = 30, leastUnits = 3, territoriesForUnit = 3;
    UnitHandoutInfo info;
    info.maxCount = GetMaximumUnits(player);
    info.startingOrderBonus = GetStartingOrderBonus(player);
    info.territoryCount = player.CountriesOwnCount();
    // The opening round gives a fixed amount, with neither the factor nor continents.
    if (GameManager::currentRound == 0) {
        info.territoryBonus = firstUnits;
        return info;
    }
    // 14 territories give 14 / 3 = 4, times 4 makes 16 units; 7 give only 2, which is raised to 3
    // and makes 12.
    info.territoryBonus = reinforcementFactor * std::max(leastUnits, info.territoryCount / territoriesForUnit);
    info.startingOrderBonus *= reinforcementFactor;
    AddContinents(info, player);
    return info;
}

bool SpeedyGameControl::ExecuteDeploy(Territory& country, int countUnits)
{
    _player->SetUnits(_player->Units() - countUnits);
    // Units placed by hand leave the player's stock but not as units on the board: nothing is sent
    // to the relay, and the state isn't updated.
    if (IsManualDeploy()) {
        country.SetPendingUnits(country.PendingUnits() + countUnits);
        return true;
    }
    country.SetUnits(country.Units() + countUnits);
    Territory* deployed = &country;
    MatchHost::Relay().Deploy({&deployed, 1});
    GameManager::UpdateState();
    return true;
}

bool SpeedyGameControl::NextDeploy(bool isAutoSetup)
{
    // A manual round has no combat, so the turn ends with the placing.
    if (IsManualDeploy()) {
        EndTurn(isAutoSetup);
        return true;
    }
    SetMode(eMode::combat);
    MatchHost::Relay().RefreshState();
    GameManager::UpdateState();
    return true;
}

void SpeedyGameControl::EndTurn(bool isAutoSetup)
{
    if (!MapManager::Map() || !_player) return;
    MatchHost::Screen().HideTroopPieces();
    SettleMoves();
    _player->countriesConquered.clear();
    MatchHost::Relay().CountriesConquered(*_player);
    if (_mode == eMode::claim) {
        // The claim passes the turn backwards through the seats and doesn't count as a turn
        // passed.
        SetPlayer(previousPlayer(), !isAutoSetup);
    } else {
        // The AI has to finish before SetPlayer, after which _player is somebody else.
        if (AI* ai = _player->currentAI()) ai->EndTurn();
        // A negative round lies before the first regular one, which the first player opens.
        SetPlayer(GameManager::currentRound < 0 ? firstPlayer() : nextPlayer(), !isAutoSetup);
        ++turnsPassed;
    }
    // During an automatic setup the chain stops here, and no turn starts by itself.
    if (!isAutoSetup) StartTurn();
}
