/*
 * Declares the bridge between the match rules and the announcements of one game screen. Calls come
 * in through the MatchAnnouncements interface; Queue and Greeting reach the objects that do the
 * showing, and state such as the countdown is kept there, not here. The private On methods receive
 * what was sent to all devices.
 */
#pragma once
#include "match/host/MatchAnnouncements.h"

class GameAnnouncement;
class GameAnnouncementGetReady;
class GameScreen;

// What the rules announce, as it is shown on this device.
class GameAnnouncements final : public MatchAnnouncements {
public:
    explicit GameAnnouncements(GameScreen& screen);
    ~GameAnnouncements() override;

    // units may be null; the call then carries no handout.
    void Open(Type type, Player* player, std::span<const Card> cards, int countCards,
              const UnitHandoutInfo* units) override;
    void AddQueue(Type type, Player* player, std::span<const Card> cards, int countCards) override;
    void CheckQueue() override;
    void Freeze() override;
    void Reset() override;
    bool IsGettingReady() const override;
    bool IsWaitingForPlayers() const override;
    int ConfirmationCountdown() const override;
    void StartGetReadyCountdown(int seconds) override;
    bool GameStarted() const override;
    void ReadyForGame() override;
    void ShowCardsTraded(const CardTradeResult& trade) override;
    void ShowPhaseChange(Player* player, eTurnPhase phase) override;
    void ShowCapitalSelect(Player* player) override;
    void ShowCapitalActive() override;
    void ShowCapitalInactive() override;
    void ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                            Player* zombie) override;

private:
    GameAnnouncement& Queue() const;
    GameAnnouncementGetReady& Greeting() const;
    void Listen(); // for those that all devices show
    void OnPhaseChange(int player, eTurnPhase phase);
    void OnCapital(const std::string& name);
    void OnZombieOutbreak(const std::vector<int>& territories, const std::vector<int>& players, int zombie);

    // Borrowed, so the screen must outlive this object; Queue and Greeting look their objects up
    // through it at each call.
    GameScreen& _screen;
};
