/*
 * Plays a match in which one seat is the horde, by overriding the steps of GameControl that go
 * differently for it. What the horde wants is read from the ZombieOutbreaks of its AI. Land passes
 * to it in ExecuteOutbreak, which also records who was hit and then announces the event, or keeps
 * it in _dealt while an automatic setup is running. EndTurn asks for an outbreak before it hands
 * over the turn, so the seat that follows can change to the horde.
 */
#include "match/modes/ZombieGameControl.h"
#include "core/values/IntUtil.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/modes/ZombieGameControlCards.h"
#include "match/modes/ZombieGameControlDice.h"
#include "match/modes/ZombieOutbreaks.h"
#include <algorithm>
#include <cmath>

ZombieGameControl::ZombieGameControl(std::span<Territory* const> countries) : GameControl(countries)
{
    _gameDices = std::make_unique<ZombieGameControlDice>();
    _cards = std::make_unique<ZombieGameControlCards>(countries);
}

::Player* ZombieGameControl::zombiePlayer() const
{
    auto found = std::ranges::find_if(GameManager::players, &::Player::IsHorde);
    return found == GameManager::players.end() ? nullptr : *found;
}

::Player* ZombieGameControl::GetStartPlayer() const
{
    return GameManager::PlayerCount() > 1 ? GameManager::players[1] : nullptr;
}

// Claim

void ZombieGameControl::StartAutoSetup()
{
    // While this is set, ExecuteOutbreak stores its result in _dealt and neither updates the state
    // nor announces anything.
    _isDealing = true;
    GameControl::StartAutoSetup();
    _isDealing = false;
    // Announce returns at once for an outbreak without territories, so a deal without one shows
    // nothing. Emptying _dealt afterwards keeps the next deal from showing it again.
    Announce(_dealt);
    _dealt = {};
}

// The horde puts its whole reserve on the one territory it claims: with 5 units in hand and 2 on
// the land, the land ends at 7 and the reserve at 0. With an empty reserve the claim fails.
bool ZombieGameControl::ExecuteClaim(Territory& country)
{
    if (!_player->IsHorde()) return GameControl::ExecuteClaim(country);
    if (_player->Units() < 1) return false;
    country.SetPlayer(_player);
    country.SetUnits(country.Units() + _player->Units());
    _player->SetUnits(0);
    return true;
}

void ZombieGameControl::EndClaim(bool isAutoSetup)
{
    ::Player* const last = _player;
    // The base call may move _player on, so the seat that was claiming is saved before it and put
    // back after it.
    GameControl::EndClaim(isAutoSetup);
    SetPlayer(last, false); // other devices believe nobody else what the zombies took, and that they begin
    if (ZombieOutbreaks* outbreaks = ZombieOutbreaks::OfMatch())
        ExecuteOutbreak(outbreaks->GetInitialOutbreakTargets());
    ::Player* zombie = zombiePlayer();
    // Asked after the initial outbreak, since that may be what gives the horde its land. With land
    // it begins, without any the first player does.
    SetPlayer(zombie && zombie->CountriesOwnCount() ? zombie : firstPlayer(), !isAutoSetup);
    if (!isAutoSetup) StartTurn();
}

// Outbreaks

void ZombieGameControl::ExecuteOutbreak(std::span<Territory* const> targetCountries)
{
    ::Player* zombie = zombiePlayer();
    if (!zombie) return;
    // A horde that lost all its land can return, so it may not stay among the defeated.
    std::erase(playersLost, zombie);
    Outbreak outbreak;
    ZombieOutbreaks* memory = ZombieOutbreaks::OfMatch();
    for (Territory* country : targetCountries) {
        if (!country) continue;
        ::Player* affected = country->Player();
        country->SetPlayer(zombie);
        outbreak.territories.emplace_back(country);
        // Read before SetPlayer replaced the owner. Land without an owner adds an empty entry,
        // which keeps both lists equally long, so that the same index means the same territory.
        outbreak.players.emplace_back(affected);
        if (memory && affected) memory->AddOutbreakAffected(*affected);
    }
    // Done after the loop, so all targets of one outbreak count together. An outbreak that hits
    // every other player leaves the list empty.
    if (memory) memory->RefreshOutbreakAffected();
    if (_isDealing) {
        _dealt = std::move(outbreak);
        return;
    }
    GameManager::UpdateState();
    MatchHost::Relay().RefreshState();
    Announce(outbreak);
}

void ZombieGameControl::Announce(const Outbreak& outbreak)
{
    constexpr double delayOnOtherScreen = 2;
    // The outbreak is captured by value because the delayed call runs after the caller's object is
    // gone. The horde's seat is looked up only when the announcement is shown.
    auto show = [this, outbreak] {
        std::vector<Territory*> territories;
        std::vector<::Player*> players;
        for (const auto& territory : outbreak.territories) territories.push_back(territory.Get());
        for (const auto& player : outbreak.players) players.push_back(player.Get());
        MatchHost::Announcements().ShowZombieOutbreak(territories, players, zombiePlayer());
    };
    if (outbreak.territories.empty()) return;
    if (MatchHost::Screen().IsCurrent())
        show();
    else
        Delay(*this, delayOnOtherScreen, show);
}

void ZombieGameControl::EndTurn(bool isAutoSetup)
{
    if (!MapManager::Map() || !_player) return;
    // The order matters from here on: the card depends on the conquests of this turn, so it is
    // settled before ForgetConquests.
    _cards->EndForceTradeCards();
    MatchHost::Screen().HideTroopPieces();
    SettleMoves();
    if (!_player->countriesConquered.empty() && CanHaveCards(*_player)) EarnCard();
    ForgetConquests();

    // The horde may break out before its own turn, or return at the start of a round.
    ::Player* next = nextPlayer();
    ::Player* zombie = zombiePlayer();
    ZombieOutbreaks* outbreaks = ZombieOutbreaks::OfMatch();
    // A horde with land may break out just before its own turn. One without land has its chance
    // when the turn comes round to the first player.
    bool isDue = zombie && (next == zombie || (next == firstPlayer() && !zombie->CountriesOwnCount()));
    // CheckOutbreak comes last in the condition, so it is asked only when an outbreak is due.
    if (isDue && outbreaks && outbreaks->CheckOutbreak()) {
        if (Territory* target = outbreaks->GetOutbreakTarget()) {
            ExecuteOutbreak({&target, 1});
            next = zombie;
        }
    }

    // During automatic setup, or while the round is still negative, the seat passes on but no turn
    // starts.
    const bool isTurn = !isAutoSetup && GameManager::currentRound >= 0;
    SetPlayer(next, isTurn);
    CountTurn();
    if (isTurn) StartTurn();
}

// Turns

UnitHandoutInfo ZombieGameControl::GetHandoutUnitInfo(::Player& player)
{
    ZombieOutbreaks* growth = ZombieOutbreaks::OfMatch();
    if (&player != zombiePlayer() || !growth) return GameControl::GetHandoutUnitInfo(player);

    UnitHandoutInfo info;
    const TerritoryList countries = player.countriesOwn();
    // A positive limit replaces the growth formula with a flat amount for each territory: a limit
    // of 3 with 4 territories gives 12.
    const int limit = growth->GetShouldLimitUnitAmount();
    if (limit > 0 && !countries.empty()) {
        info.zombieBonus = limit * int(countries.size());
        return info;
    }
    float total = 0;
    for (Territory* country : countries) total += growth->GetCountryUnitAmount(*country);
    // The factor depends on the total, hence the second pass. Each territory is rounded up by
    // itself: with a factor of 0.5, three territories of amount 1 give 1 + 1 + 1 = 3, not 2.
    const float factor = growth->GetCountryUnitFactor(total);
    for (Territory* country : countries)
        info.zombieBonus += int(std::ceil(factor * growth->GetCountryUnitAmount(*country)));
    return info;
}

bool ZombieGameControl::NextDeploy(bool isAutoSetup)
{
    if (!_player) return false;
    const bool isZombie = _player == zombiePlayer();
    if (_player->HasFullHand() && !isZombie) return DemandTrade();
    // The horde is never held up by units it did not place: they are dropped here, while other
    // players have to place theirs first.
    if (isZombie) _player->SetUnits(0);
    if (_player->Units() > 0) {
        ShowWarning("popup_gameDeployRemainUnits", {IntUtil::ToString(_player->Units())});
        return false;
    }
    BeginCombat();
    return true;
}

bool ZombieGameControl::ExecuteFortify(Territory& countryFrom, Territory& countryTo, int countUnits)
{
    if (!MoveFortifying(countryFrom, countryTo, countUnits)) return false;
    // When one fortification is allowed, a successful one ends the phase, unless the time has run
    // out already. The horde may go on moving.
    if (GameManager::isFortifyOnce && timeLeft() > 0 && !_player->IsHorde()) Next(false);
    return true;
}

void ZombieGameControl::ForceResolveCardsAndTroops()
{
    // Nothing is forced on the horde: CanHaveCards denies it cards, and NextDeploy drops its
    // remaining units.
    if (_player != zombiePlayer()) GameControl::ForceResolveCardsAndTroops();
}
