#pragma once
#include "match/turns/GameControl.h"

// One seat is the horde: it grows by a formula of its own, holds no cards, and now and then breaks out on the land of
// others. What it wants is asked through its AI's ZombieOutbreaks.
class ZombieGameControl : public GameControl {
public:
    explicit ZombieGameControl(std::span<Territory* const> countries);

    ::Player* zombiePlayer() const; // the first of the horde's seats

    ::Player* GetStartPlayer() const override; // the second seat: the first one is the horde's
    void StartAutoSetup() override;
    UnitHandoutInfo GetHandoutUnitInfo(::Player& player) override;
    bool CanHaveCards(const ::Player& player) const override { return &player != zombiePlayer(); }
    void EndTurn(bool isAutoSetup) override;

    void ExecuteOutbreak(std::span<Territory* const> targetCountries);

protected:
    bool ExecuteClaim(Territory& country) override;
    bool ExecuteFortify(Territory& countryFrom, Territory& countryTo, int countUnits) override;
    bool NextDeploy(bool isAutoSetup) override;
    void EndClaim(bool isAutoSetup) override;
    void ForceResolveCardsAndTroops() override;

private:
    struct Outbreak {
        std::vector<Ref<Territory>> territories;
        std::vector<Ref<::Player>> players; // who lost them
    };
    void Announce(const Outbreak& outbreak);

    bool _isDealing = false;
    Outbreak _dealt; // of the last deal: it is announced when that stands
};
