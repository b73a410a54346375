/*
 * Supplies the AIs for matches that tests play by themselves. Install sets a maker in AI that
 * gives zombie seats a horde and other seats the plain base class. The horde is an AI and its own
 * set of outbreak rules at once, and its overrides settle where an outbreak happens, how likely it
 * is and how many units it brings. The maker stays set until AI::SetMaker is called again, so
 * whoever installs it has to take it out.
 */
#pragma once
#include "dice/gameRandom/ToolsRandom.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "match/modes/ZombieOutbreaks.h"
#include <algorithm>

// A horde that breaks out often and grows by half; it moves only when it is told to.
class TestHorde : public AI, private ZombieOutbreaks {
public:
    using AI::AI;
    // The rules are a private base, so this is how code that holds an AI gets at them.
    ZombieOutbreaks* Outbreaks() override { return this; }

    // Every zombie seat gets one, every other seat an AI that does nothing.
    static void Install()
    {
        SetMaker([](Type type, Player& player, Difficulty difficulty, Persona persona) -> std::unique_ptr<AI> {
            if (type == Type::zombie) return std::make_unique<TestHorde>(type, player, difficulty, persona);
            return std::make_unique<AI>(type, player, difficulty, persona);
        });
    }

private:
    std::vector<Territory*> GetInitialOutbreakTargets() override
    {
        std::vector<Territory*> targets;
        for (Player* player : GameManager::players)
            if (player != &GetPlayer()) targets.push_back(ToolsRandom::Random(player->countriesOwn()));
        return targets;
    }
    // Round 0 is spared and doesn't use up any luck, as the share is drawn only after it.
    bool CheckOutbreak() override { return GameManager::currentRound > 0 && Random::Share() < 0.3f; }
    Territory* GetOutbreakTarget() override
    {
        // Free land and the horde's own are left out, and so are owners with a single land, whom
        // an outbreak would put out of the match.
        TerritoryList targets;
        for (Territory* country : MapManager::Map()->UnblockedCountries())
            if (country->Player() && country->Player() != &GetPlayer() && country->Player()->CountriesOwnCount() > 1)
                targets.push_back(country);
        return ToolsRandom::Random(targets);
    }
    int GetShouldLimitUnitAmount() override { return 0; }
    // Half of the units there, with nothing added by the factor of 1: 5 units give 2.5, as no
    // rounding happens here.
    float GetCountryUnitAmount(Territory& territory) override { return float(territory.Units()) / 2; }
    float GetCountryUnitFactor(float) override { return 1; }
};
