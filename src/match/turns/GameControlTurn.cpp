// The frame of a turn: its start with the reinforcements, its end, and what happens when its time runs out.
#include "core/settings/Config.h"
#include "data/DScenario.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>

// The steps depend on each other: the round is counted before the reinforcements, which look at
// it, and the deploy mode is set before HandoutUnits, which does nothing in another mode. State is
// sent and saved last, so that it includes the new units.
void GameControl::StartTurn()
{
    BeginRound();
    // Another device may have found the end first. A turn that began now would leave the devices in different phases.
    if (GameManager::gameMode == eGameMode::RapidRound && (GameManager::hasEnded || GameManager::CheckGameOver()))
        return;
    SetMode(eMode::deploy);
    if (isDevicePlayer()) {
        bool isGreeted = MatchHost::Popups().HasSeenTutorial("tutorial_welcome");
        MatchHost::Popups().ShowTutorial(isGreeted ? "tutorial_complete" : "tutorial_welcome");
    }
    ClearHighlights();
    // Only people who share one device need the notice that it changes hands.
    const bool isPassedOn = Config::setupGameType() == eGameSetupType::localGroup && !_player->isCurrentlyAI();
    if (isPassedOn && !MatchHost::Relay().IsConnected())
        MatchHost::Announcements().Open(MatchAnnouncements::Type::nextPlayer, _player);
    MatchHost::Announcements().ShowPhaseChange(_player, eMode::deploy);
    HandoutUnits();
    MatchHost::Screen().ReturnFocus();
    GameManager::UpdateState();
    MatchHost::Relay().RefreshState();
    GameManager::SaveOffline();
}

// A round starts with the first player's turn, so a second call in that turn would count it twice.
void GameControl::BeginRound()
{
    if (_player != firstPlayer()) return;
    ++GameManager::currentRound;
    MatchHost::Relay().UpdateRound(GameManager::currentRound);
    GameManager::SaveOffline();
}

void GameControl::ClearHighlights()
{
    for (Territory* country : MapManager::Map()->Territories()) {
        country->SetHighlighted(false);
        country->SetSelected(false);
    }
}

UnitHandoutInfo GameControl::GetHandoutUnitInfo(::Player& player)
{
    constexpr int leastUnits = 3, territoriesForUnit = 3;
    UnitHandoutInfo info;
    info.territoryCount = player.CountriesOwnCount();
    // 8 territories would give 2 and are raised to 3; 14 give 4, as the division rounds down.
    info.territoryBonus = std::max(leastUnits, info.territoryCount / territoriesForUnit);
    AddContinents(info, player);
    info.maxCount = GetMaximumUnits(player);
    bool isScenario = GameManager::gameData && GameManager::gameData->IsScenario();
    // The bonus for the seat is paid in round 0 only, and not in scenarios.
    if (GameManager::currentRound == 0 && !isScenario) info.startingOrderBonus = GetStartingOrderBonus(player);
    return info;
}

// Bonuses and names are added in step, so the same index in both lists means the same continent.
void GameControl::AddContinents(UnitHandoutInfo& info, const ::Player& player)
{
    for (const Region* region : player.continentsOwn()) {
        ++info.continentCount;
        info.continentBonus += region->CaptureBonus();
        info.continentBonuses.push_back(region->CaptureBonus());
        info.continentNames.push_back(region->GetName(MatchHost::Account().Language()));
    }
}

int GameControl::GetStartingOrderBonus(const ::Player& player)
{
    // The table is read without a check, so the number of players and the seat must lie within it.
    return Config::playerOrderStartingUnitBonus[std::size_t(GameManager::PlayerCount())]
                                               [std::size_t(player.IdxPlayer())];
}

void GameControl::HandoutUnits()
{
    constexpr double delayOnOtherScreen = 2;
    if (_mode != eMode::deploy || !_player) return;
    UnitHandoutInfo info = GetHandoutUnitInfo(*_player);
    // Replaces the player's units and doesn't add to them, so what is left from before isn't
    // carried over.
    _player->SetUnits(info.Total());
    MatchHost::BattleLog().AddStartTurn(GameManager::currentRound, *_player);
    if (isSkipUi()) return;

    MatchHost::Announcements().Open(MatchAnnouncements::Type::unitsReceived, _player, {}, 0, &info);
    if (isDevicePlayer()) MatchHost::Screen().CloseReport();
    if (!Config::SetupIsOnline()) return;
    MatchRelay& relay = MatchHost::Relay();
    if (relay.IsConnected() && relay.IsHost() && !MatchHost::Screen().IsCurrent())
        Delay(*_player, delayOnOtherScreen,
              [player = _player, info] { MatchHost::Relay().ShowReceivedUnits(*player, info); });
    else
        relay.ShowReceivedUnits(*_player, info);
}

// The order matters: SettleMoves drops conquests that didn't last, EarnCard then looks at what
// remains, and only after that may ForgetConquests empty the list. All three work on _player, so
// they come before SetPlayer.
void GameControl::EndTurn(bool isAutoSetup)
{
    if (!MapManager::Map() || !_player) return;
    _cards->EndForceTradeCards();
    MatchHost::Screen().HideTroopPieces();
    SettleMoves();
    if (!_player->countriesConquered.empty()) EarnCard();
    ForgetConquests();
    if (AI* ai = _player->currentAI()) ai->EndTurn();

    // Before round 0, a turn outside combat and fortify hands over to the first player instead of
    // the next one.
    bool isFirstTurn = _mode != eMode::combat && _mode != eMode::fortify && GameManager::currentRound < 0;
    SetPlayer(isFirstTurn ? firstPlayer() : nextPlayer(), !isAutoSetup);
    CountTurn();
    if (!isAutoSetup) StartTurn();
    Territory::activeCountries.clear();
}

void GameControl::SettleMoves()
{
    const auto& countries = MapManager::Map()->Territories();
    for (Territory* country : countries) {
        // Owned land without units is a conquest whose move was never finished. It gets the most
        // that could have moved and leaves 1 behind: with unitsBattleMoveMax at 4, the conquest
        // gets 4 and its base 1. If the base is gone or has changed hands, it gets a single unit.
        if (!country->Player() || country->Units() > 0) continue;
        Territory* base = country->unitsBattleCountryBase;
        bool isOpen = base && country->unitsBattleMoveMax > 0 && base->Player() == country->Player();
        country->SetUnits(isOpen ? country->unitsBattleMoveMax : 1);
        if (isOpen) base->SetUnits(1);
    }
    // Cleared on the whole map, so that no later turn settles a move by old values.
    for (Territory* country : countries) {
        country->unitsBattleCountryBase = nullptr;
        country->unitsBattleMoveMax = 0;
    }
    // Other devices hear of a conquest before its board, which doesn't come when the player's line breaks in between.
    std::erase_if(_player->countriesConquered, [this](const Territory* land) { return land->Player() != _player; });
}

// Gives one card for a turn, however many territories were conquered. With an empty deck the
// player gets a warning instead.
void GameControl::EarnCard()
{
    std::optional<Card> card = _cards->CardsPool().Draw();
    if (!card) return ShowWarning("popup_gameFortifyExceededCards", {Literal(_player->DisplayName())});
    _player->cards.push_back(*card);
    _player->TrackCardEarned(1);
    if (!isSkipUi() && isDevicePlayer())
        MatchHost::Announcements().Open(MatchAnnouncements::Type::cardsReceived, _player, {&*card, 1}, 1);
}

void GameControl::ForgetConquests()
{
    // Emptied before it is sent, so that the other devices forget the conquests too.
    _player->countriesConquered.clear();
    MatchHost::Relay().CountriesConquered(*_player);
    if (!isDevicePlayer()) return;
    for (const char* achievement : conquestAchievements) MatchHost::Achievements().SetValue(achievement, 0);
}

void GameControl::CountTurn()
{
    constexpr int manyMoves = 14;
    ++turnsPassed;
    if (!_player) return;
    _player->TrackMove();
    if (isDevicePlayer() && _player->statsMoved > manyMoves) MatchHost::Achievements().Increment("a_gameTurns15");
}

// Finishes a deploy phase for the player: first the sets that a full hand demands, then the units,
// including those the sets gave.
void GameControl::ForceResolveCardsAndTroops()
{
    if (!_player) return;
    // FindSet finds sets only in the deploy mode, so it is borrowed here and put back at the end,
    // both times without SetMode.
    const eMode former = std::exchange(_mode, eMode::deploy);
    // Drops older results, so that the report below covers only the trades made here.
    _cards->ResetLastTradeData();
    // Stops at the first refused trade, which would otherwise repeat forever with the same hand.
    while (_player->HasFullHand() && _cards->CalculateCardTroops(*_player) > 0)
        if (!_cards->TradeCards(_cards->GetBestCardMatch(*_player))) break;
    _cards->RPCIfGotBonusTroops();

    // Each pass offers one unit to every territory with room, in a new random order: 7 units on 3
    // territories go out as 3, 3 and 1.
    while (_player->Units() > 0) {
        const int before = _player->Units();
        TerritoryList countries = _player->countriesOwn();
        ZorvRandom::Shuffle(countries);
        for (Territory* country : countries) {
            if (_player->Units() < 1) break;
            if (country->IsMaxTroops()) continue;
            // A unit that can't be placed is given up, so the count falls all the same.
            if (!Deploy(country, 1)) _player->SetUnits(_player->Units() - 1);
        }
        // Nothing changed in a whole pass, as when all the land is full, so the rest is dropped to
        // end the loop.
        if (_player->Units() == before) _player->SetUnits(0);
    }
    MatchHost::Screen().ClearCardSelection();
    _mode = former;
}
