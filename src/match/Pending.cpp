// What match control still has to say: the steps of a turn, the win rules and the life of a match.
#include "match/BaseMode.h"
#include "match/GameControl.h"
#include "match/GameControlCards.h"
#include "match/GameManager.h"

// GameControl
::Player* GameControl::nextPlayer() const { return nullptr; }
::Player* GameControl::GetStartPlayer() const { return GameManager::players.empty() ? nullptr : GameManager::players[0]; }
void GameControl::SetupBlockedTerritories() {}
void GameControl::SetupPortalTerritories() {}
void GameControl::StartAutoSetup() {}
void GameControl::SetupPlayerUnits() {}
void GameControl::OnAutoSetupComplete() {}
// Value-initialised, so the caller gets the defaults of the fields and the player is not read.
UnitHandoutInfo GameControl::GetHandoutUnitInfo(::Player& player) { return {}; }
void GameControl::StartTurn() {}
// The answer does not depend on the arguments, and neither pointer is dereferenced.
bool GameControl::CanAttack(Territory* attackCountry, Territory* defendCountry) { return false; }
void GameControl::EndTurn(bool isAutoSetup) {}
bool GameControl::Next(bool isAutoSetup) { return false; }
void GameControl::ForceNext() {}
void GameControl::SetupTerritories() {}
bool GameControl::ExecuteClaim(Territory& country) { return false; }
bool GameControl::ExecuteDeploy(Territory& country, int countUnits) { return false; }
Routine GameControl::ExecuteAttack(Territory* attackCountry, Territory* defendCountry, int attackDiceCount,
                                   OnComplete onComplete, ConfirmUnits confirmUnitsOnWin, MoveUnitsAI moveUnitsAI)
{
    // A co_return is what makes this function a coroutine, so the compiler builds the Routine for
    // the caller even though the body awaits nothing. None of the three callbacks is called from
    // here.
    co_return;
}
Routine GameControl::ExecuteBlitz(Territory* attackCountry, Territory* defendCountry, int stopUntil,
                                  OnComplete onComplete, ConfirmUnits confirmUnitsOnWin, MoveUnitsAI moveUnitsAI)
{
    // Needed for the same reason as in ExecuteAttack; without it the function would have to return
    // a Routine of its own making.
    co_return;
}
bool GameControl::OnAttack(Territory& attackCountry, Territory& defendCountry, const Qel::Dice::Simulator& simulation,
                           const ConfirmUnits& confirmUnitsOnWin, const MoveUnitsAI& moveUnitsAI)
{
    return false;
}
void GameControl::DefeatedPlayer(::Player& playerAttacking, ::Player& playerDefending) {}
bool GameControl::ExecuteAttackUnclaimed(Territory& source, Territory& target, int countUnits) { return false; }
bool GameControl::ExecuteFortify(Territory& countryFrom, Territory& countryTo, int countUnits) { return false; }
bool GameControl::NextClaim(bool isAutoSetup) { return false; }
bool GameControl::NextDeploy(bool isAutoSetup) { return false; }
bool GameControl::NextCombat(bool isAutoSetup) { return false; }
bool GameControl::NextFortify(bool isAutoSetup) { return false; }
void GameControl::ForceNextClaim() {}
void GameControl::ForceNextDeploy() {}
void GameControl::ForceNextCombat() {}
void GameControl::ForceNextFortify() {}
void GameControl::EndClaim(bool isAutoSetup) {}
void GameControl::HandoutUnits() {}
void GameControl::ForceResolveCardsAndTroops() {}

// GameControlCards
bool GameControlCards::TradeCards(const std::vector<Card>& cards) { return false; }

// BaseMode
bool BaseMode::IsGameOver() { return false; }
// Null stands for no winner by the base rule. The modes that call this overload rely on it:
// RapidRoundMode then takes the front of its filtered list, and ZombieMode goes on to the horde or
// to the Country filter.
Player* BaseMode::GetWinnerPlayer() { return nullptr; }

// GameManager
bool GameManager::CheckGameOver() { return false; }
