#pragma once
#include "core/settings/GameEnums.h"
#include "match/modes/BaseMode.h"

constexpr eGameMode lastPlayedMode = eGameMode::Speedy; // those after it have only a name

// The last one standing wins.
class WorldDominationMode : public BaseMode {
public:
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
};

// Ends after a few rounds.
class RapidRoundMode : public BaseMode {
public:
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override;
    bool CanBeWinner(const Player& player) override;

private:
    static std::vector<Player*> Best(); // more than one when they are equal in everything
};

// Ends when one player holds most of the land.
class RapidPercentageMode : public BaseMode {
public:
    static constexpr float BASE_PERCENTAGE = 0.7f;
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
    Player* GetLeaderPlayer() const; // the later seat of equals
};

// People against a horde: when they are all gone and it isn't, it has won.
class ZombieMode : public BaseMode {
public:
    Player* GetWinnerPlayer() override;
};

// Whoever holds every capital wins, after the first rounds.
class CapitalMode : public BaseMode {
public:
    static constexpr int firstRound = 3; // in which capitals count
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Capital); }
    Player* GetLeaderPlayer(int& capitalCount) const; // the earlier seat of equals; none without any capital
};

// The last one standing wins; scenarios have no say.
class SpeedyMode : public BaseMode {
public:
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
};
