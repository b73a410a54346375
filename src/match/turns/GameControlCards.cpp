/*
 * Finds the best set in a hand of cards, works out its worth and exchanges it for units. Questions
 * about sets go through FindSet, which counts the cards by type, lets FindRule choose the pattern
 * and then picks matching cards, so what is offered and what TradeCards accepts follow one rule.
 * Completed trades gather in _lastCardTrade until RPCIfGotBonusTroops reports and clears them. The
 * flag of a forced trade is raised by StartForceTradeCards, acted on by CheckForceTradeCards and
 * lowered by EndForceTradeCards, which GameControl also calls when a turn ends.
 */
#include "match/turns/GameControlCards.h"
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControl.h"
#include <algorithm>
#include <array>

namespace {
using CardType = Card::CardType;
using Slots = std::array<CardType, Card::perSet>;

// The best set that cards of these types make: its slots, and its value while values are fixed.
struct SetRule {
    Slots slots{};
    int value = 0; // 0: there is none
};

// The mixed set is tried first because its 10 is the highest fixed value. Wild cards stand in for
// missing kinds: one A, one B and one wild make kinds + wild = 3 and give the slots A, B, Wild.
SetRule FindRule(const std::array<int, 4>& count)
{
    const int wild = count[Card::Wild];
    const int kinds = (count[Card::A] > 0) + (count[Card::B] > 0) + (count[Card::C] > 0);
    if (kinds + wild >= Card::perSet) {
        auto slot = [&](CardType type) { return count[type] ? type : Card::Wild; };
        return {{slot(Card::A), slot(Card::B), slot(Card::C)}, GameControlCards::fixedValues.front()};
    }
    for (CardType type : {Card::C, Card::B, Card::A}) {
        const int value = GameControlCards::fixedValues[type];
        if (count[type] >= Card::perSet) return {{type, type, type}, value};
        // One card and two wilds already made a mixed set above, so here a single wild completes a
        // pair: C, C and one wild make kinds + wild = 2 and give the slots C, C, Wild.
        if (count[type] == 2 && wild) return {{type, type, Card::Wild}, value};
    }
    return {};
}

struct CardSet {
    std::vector<Card> cards; // none, or a set
    int troops = 0;
};

// Only the deploy phase knows sets.
CardSet FindSet(const std::vector<Card>& cards, int progressiveValue)
{
    const GameControl* game = GameManager::game();
    if (!game || game->mode() != GameControl::eMode::deploy || cards.size() < Card::perSet) return {};
    std::array<int, 4> count{};
    for (const Card& card : cards) ++count[card.type];
    const SetRule rule = FindRule(count);
    if (!rule.value) return {};

    CardSet set;
    // The pattern is chosen by its fixed value even while values are progressive; only the troops
    // differ.
    set.troops = GameManager::isFixedCardValues ? rule.value : progressiveValue;
    std::vector<Card> left = cards;
    for (CardType type : rule.slots) {
        // The search can't fail, since FindRule only fills slots that the counts cover. Erasing
        // each pick keeps a second slot of the same type from finding the same card again.
        auto card = std::ranges::find(left, type, &Card::type);
        set.cards.push_back(*card);
        left.erase(card);
    }
    return set;
}

// Takes the cards out of the hand, or leaves it alone when one isn't there.
bool TakeOut(std::vector<Card>& hand, const std::vector<Card>& cards)
{
    // Works on a copy, so a search that fails halfway leaves the hand whole. Each card found is
    // erased, so two equal cards need two in the hand.
    std::vector<Card> left = hand;
    for (const Card& card : cards) {
        auto found = std::ranges::find(left, card);
        if (found == left.end()) return false;
        left.erase(found);
    }
    hand = std::move(left);
    return true;
}

// The one territory of a set that receives units of its own, and how many.
Territory* FindBonusTerritory(const Player& player, const std::vector<Card>& cards, int& units)
{
    units = 0;
    for (const Card& card : cards) {
        if (!GameControlCards::EarnsBonus(card, player)) continue;
        units = card.territory->Fitting(Config::cardTerritoryBonus);
        return card.territory;
    }
    return nullptr;
}
} // namespace

GameControlCards::GameControlCards(std::span<Territory* const> countries) : _cardsPool(MapManager::MapData(), countries)
{
    // With an empty deck the value stays 0, at which TradeCards refuses a progressive set.
    if (_cardsPool.Length()) _cardBonus = Config::GetCardProgressiveSequence().front();
}

bool GameControlCards::EarnsBonus(const Card& card, const Player& player)
{
    const Territory* territory = card.type == Card::Wild ? nullptr : card.territory;
    return territory && territory->Player() == &player && !territory->IsMaxTroops();
}

std::vector<Card> GameControlCards::GetBestCardMatch(const Player& player) const
{
    return FindSet(player.cards, _cardBonus).cards;
}

std::vector<Card> GameControlCards::GetBestCardMatch(const Player& player, int& cardTroops) const
{
    CardSet set = FindSet(player.cards, _cardBonus);
    cardTroops = set.troops;
    return set.cards;
}

int GameControlCards::CalculateCardTroops(const Player& player) const
{
    return FindSet(player.cards, _cardBonus).troops;
}

// Values the given cards instead of the player's hand. The territory bonus is worked out even when
// they form no set.
void GameControlCards::CalculateCardTroops(int& cardTroops, int& bonusTroops, const Player& player,
                                           const std::vector<Card>& cards) const
{
    FindBonusTerritory(player, cards, bonusTroops);
    cardTroops = FindSet(cards, _cardBonus).troops;
}

bool GameControlCards::MatchAvailable() const
{
    const GameControl* game = GameManager::game();
    return game && game->isDevicePlayer() && !GetBestCardMatch(*game->player()).empty();
}

bool GameControlCards::TradeCards(std::vector<Card> cards)
{
    GameControl* game = GameManager::game();
    Player* player = game ? game->player() : nullptr;
    int troops = 0, bonus = 0;
    // With exactly as many cards as a set has, a set that is found must use all of them; a longer
    // list could carry cards that don't belong to it.
    if (player && cards.size() == Card::perSet) CalculateCardTroops(troops, bonus, *player, cards);
    // Read before the cards leave the hand, which may not be full afterwards.
    const bool isForced = _isForcedTradeCards || (player && player->HasFullHand());
    // Without a player troops is still 0, so the first test protects the pointer in the second.
    // TakeOut comes last because it already changes the hand.
    if (troops < 1 || !TakeOut(player->cards, cards)) {
        _lastCardTrade.reset();
        return false;
    }
    if (!_lastCardTrade) _lastCardTrade.emplace();
    CardTradeResult& result = *_lastCardTrade;
    result.isForced = isForced;

    int units = player->Units() + troops;
    // A negative maximum means no limit. Otherwise room is kept for the bonus: with 5 units, a set
    // of 10, a maximum of 14 and a bonus of 2, the player gets min(15, 12) = 12 and the territory
    // the other 2.
    if (int most = game->GetMaximumUnits(*player); most >= 0) units = std::min(units, most - bonus);
    player->SetUnits(units);
    if (Territory* territory = FindBonusTerritory(*player, cards, bonus)) {
        territory->SetUnits(territory->Units() + bonus);
        result.bonusTerritories.push_back(territory->GetName(MatchHost::Account().Language()));
    }
    for (const Card& card : cards) _cardsPool.Return(card);
    // Comes after the troops were worked out, so this set pays the old value and the next one the
    // new.
    if (!GameManager::isFixedCardValues) AdvanceCardBonus();

    result.player = player;
    result.troopsGained += troops;
    for (const Card& card : cards) result.cardTypes.push_back(card.type);
    result.cardTroops.push_back(troops);
    result.bonusTroops += bonus;
    player->OnTradedInCards();
    game->OnGameStateChanged();
    return true;
}

// Moves one place along the sequence and stays at its last value; a value that isn't in it starts
// again at the front. In a sequence 4, 6, 8 the bonus 4 becomes 6, and 8 stays 8. The values have
// to differ, because the search stops at the first equal one.
void GameControlCards::AdvanceCardBonus()
{
    const auto& sequence = Config::GetCardProgressiveSequence();
    auto current = std::ranges::find(sequence, _cardBonus);
    if (current == sequence.end())
        _cardBonus = sequence.front();
    else if (current + 1 != sequence.end())
        _cardBonus = current[1];
}

void GameControlCards::RPCIfGotBonusTroops()
{
    if (!_lastCardTrade) return;
    const AI* ai = _lastCardTrade->player ? _lastCardTrade->player->currentAI() : nullptr;
    if (ai && !ai->IsFastForward()) MatchHost::Announcements().ShowCardsTraded(*_lastCardTrade);
    MatchHost::Relay().PlayerTradedCards(*_lastCardTrade);
    MatchHost::BattleLog().AddCardTraded(GameManager::currentRound, *_lastCardTrade);
    _lastCardTrade.reset();
}

bool GameControlCards::IsForcedHere() const
{
    const GameControl* game = GameManager::game();
    return _isForcedTradeCards && game && game->isDevicePlayer();
}

void GameControlCards::StartForceTradeCards()
{
    const GameControl* game = GameManager::game();
    bool isPlayedByAI = game && game->player() && game->player()->isCurrentlyAI();
    // Without a game or a player the latch is set as well.
    if (!isPlayedByAI) _isForcedTradeCards = true;
}

void GameControlCards::CheckForceTradeCards()
{
    GameControl* game = GameManager::game();
    // IsForcedHere has checked the game, so it can be used from here on. The switch to the deploy
    // phase below is needed because FindSet finds no set in another one.
    if (!IsForcedHere() || game->mode() == GameControl::eMode::deploy) return;
    // Another device may have told of a trade that is done since.
    if (!game->player()->HasFullHand()) return EndForceTradeCards();
    game->SetMode(GameControl::eMode::deploy);
    MatchHost::Relay().RefreshState();
    GameManager::UpdateState();
    if (game->player() && !game->player()->isCurrentlyAI()) MatchHost::Screen().OpenCardsTray(0);
}

void GameControlCards::EndForceTradeCards()
{
    _isForcedTradeCards = _isForcingCardTrade = false;
}
