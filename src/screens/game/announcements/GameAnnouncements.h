#pragma once
#include "match/MatchHost.h"

class GameAnnouncement;
class GameScreen;

// What the rules announce, as it is shown on this device.
class GameAnnouncements final : public MatchAnnouncements {
public:
    explicit GameAnnouncements(GameScreen& screen);
    ~GameAnnouncements() override;

    void Open(Type type, Player* player, std::span<const Card> cards, int countCards,
              const UnitHandoutInfo* units) override;
    void AddQueue(Type type, Player* player, std::span<const Card> cards, int countCards) override;
    void CheckQueue() override;
    void Freeze() override;
    void Reset() override;
    bool IsGettingReady() const override;
    void ShowCardsTraded(const CardTradeResult& trade) override;
    void ShowPhaseChange(Player* player, eTurnPhase phase) override;
    void ShowCapitalSelect(Player* player) override;
    void ShowCapitalActive() override;
    void ShowCapitalInactive() override;
    void ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                            Player* zombie) override;

private:
    GameAnnouncement& Queue() const;
    void ShowCapital(Player* player, std::string_view title, std::string_view description);

    GameScreen& _screen;
};
