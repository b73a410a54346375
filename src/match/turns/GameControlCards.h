#pragma once
#include "match/turns/CardTradeResult.h"
#include "match/turns/Cards.h"
#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

// The territory cards of one match: the deck, the sets that can be traded, what they give, and the trade that a player
// with too many cards is forced to.
class GameControlCards {
public:
    // What a set gives while values are fixed: one with all three figures, then three alike, by their type.
    static constexpr std::array<int, 4> fixedValues = {10, 4, 6, 8};
    // Its land receives units of its own when it is traded; of a set only the first such card's.
    static bool EarnsBonus(const Card& card, const Player& player);

    explicit GameControlCards(std::span<Territory* const> countries);
    virtual ~GameControlCards() = default;

    Cards& CardsPool() { return _cardsPool; } // the deck
    const Cards& CardsPool() const { return _cardsPool; }
    int CardBonus() const { return _cardBonus; } // what the next set gives while values are progressive
    void SetCardBonus(int value) { _cardBonus = value; }

    // A forced trade is pending; whoever starts one sets the latch first, so that it starts only once.
    bool IsForcedTradeCards() const { return _isForcedTradeCards; }
    bool IsForcedHere() const; // online all devices know that somebody must trade: whether it is the player of this one
    bool IsForcingCardTrade() const { return _isForcingCardTrade; }
    void SetIsForcingCardTrade(bool value) { _isForcingCardTrade = value; }
    void StartForceTradeCards(); // AI players trade by themselves
    void CheckForceTradeCards(); // a pending one goes back to the deploy phase and opens the cards
    void EndForceTradeCards();

    // Trades a set out of the hand of the player on turn.
    virtual bool TradeCards(std::vector<Card> cards);
    std::vector<Card> GetBestCardMatch(const Player& player) const; // none, or a set
    std::vector<Card> GetBestCardMatch(const Player& player, int& cardTroops) const;
    int CalculateCardTroops(const Player& player) const; // of the best set in the hand
    void CalculateCardTroops(int& cardTroops, int& bonusTroops, const Player& player,
                             const std::vector<Card>& cards) const;
    bool MatchAvailable() const; // for the player of this device, who is on turn
    void ResetLastTradeData() { _lastCardTrade.reset(); }
    void RPCIfGotBonusTroops(); // reports the trades since the last report

private:
    void AdvanceCardBonus();

    int _cardBonus = 0;
    std::optional<CardTradeResult> _lastCardTrade;
    bool _isForcedTradeCards = false, _isForcingCardTrade = false;
    Cards _cardsPool;
};
