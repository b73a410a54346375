#pragma once
#include "core/values/EnumUtil.h"
#include "match/turns/TurnPhase.h"
#include <span>

class Player;
class Territory;
struct Card;
struct CardTradeResult;
struct UnitHandoutInfo;

// Announcements in the middle of the screen, one after the other.
class MatchAnnouncements {
public:
    enum class Type { getReady, nextPlayer, defeated, cardsReceived, cardsSeized, cardsSeizedLimit, unitsReceived };
    virtual ~MatchAnnouncements() = default;
    virtual void Open(Type type, Player* player, std::span<const Card> cards = {}, int countCards = 0,
                      const UnitHandoutInfo* units = nullptr)
    {
    }
    virtual void AddQueue(Type type, Player* player, std::span<const Card> cards = {}, int countCards = 0) {}
    virtual void CheckQueue() {} // opens the next one, if nothing is in its way
    virtual void Freeze() {}
    virtual void Reset() {}
    virtual bool IsGettingReady() const { return false; } // the match hasn't begun, its greeting is shown
    // An online match begins when its players have confirmed that they are there.
    virtual bool IsWaitingForPlayers() const { return false; }
    virtual int ConfirmationCountdown() const { return 0; } // seconds left
    virtual void StartGetReadyCountdown(int seconds) {}     // once
    virtual bool GameStarted() const { return false; }      // for this device
    virtual void ReadyForGame() {}
    virtual void ShowCardsTraded(const CardTradeResult& trade) {} // by an AI
    // On every device.
    virtual void ShowPhaseChange(Player* player, eTurnPhase phase) {}
    virtual void ShowCapitalSelect(Player* player) {}
    virtual void ShowCapitalActive() {}
    virtual void ShowCapitalInactive() {}
    virtual void ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                                    Player* zombie)
    {
    }
};

template <> inline constexpr auto EnumNames<MatchAnnouncements::Type> = NamesInOrder<MatchAnnouncements::Type>(
    {"getReady", "nextPlayer", "defeated", "cardsReceived", "cardsSeized", "cardsSeizedLimit", "unitsReceived"});
