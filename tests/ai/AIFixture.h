/*
 * Builds the small match on which the computer players' tests run. StartOnRow loads the map,
 * prepares mode and control, seats the players, lays out owners and units by position in the list,
 * and marks the match as started last. Mind and BeginTurn then work on that match, so StartOnRow
 * has to come first.
 */
#pragma once
#include "ai/AIController.h"
#include "ai/AIHelper.h"
#include "ai/AIPersona.h"
#include "match/MatchFixture.h"

// A match on a row of territories: seat 0 is a person, the others are experts.
class AIFixture : public MatchFixture {
protected:
    AIFixture() { AIController::Register(); }

    // Owner and units of each territory.
    void StartOnRow(int seats, std::initializer_list<std::pair<int, int>> land,
                    std::vector<std::pair<int, int>> links = {})
    {
        // Links are added to those of the row: {1, 3} lets territory 1 border 3 as well as 0 and
        // 2.
        LoadRow(int(land.size()), std::move(links));
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats players;
        for (int i = 0; i < seats; ++i) {
            players.push_back(std::make_unique<Player>("Seat " + std::to_string(i)));
            players.back()->lobbyIndex = i;
        }
        GameManager::SetSeats(std::move(players));
        for (int i = 1; i < seats; ++i)
            Seat(i).SetupAI(AI::Type::classic, AI::Difficulty::expert, AI::Persona::continental);
        int place = 0;
        for (auto [owner, units] : land) {
            // A negative owner leaves the territory unclaimed, as {-1, 0} does.
            if (owner >= 0) Land(place).SetPlayer(&Seat(owner));
            Land(place++).SetUnits(units);
        }
        GameManager::hasStarted = true;
    }

    static AIController& Mind(int seat) { return AIController::Of(Seat(seat)); }
    static void BeginTurn(int seat, GameControl::eMode mode)
    {
        GameManager::game()->SetMode(mode);
        GameManager::game()->SetPlayer(&Seat(seat), true);
    }
};
