#pragma once
#include "core/Config.h"
#include "engine/Log.h"
#include "engine/Loop.h"
#include "match/GameControl.h"
#include "match/GameControlCards.h"
#include "match/GameManager.h"
#include "match/GameState.h"
#include "match/MapManager.h"
#include "match/MatchHost.h"
#include "match/Player.h"
#include <gtest/gtest.h>

// A clean program with the classic board. What the rules log is kept for the tests.
class MatchFixture : public testing::Test {
protected:
    MatchFixture()
    {
        Loop::Reset();
        _formerSink = Log::SetSink([this](const Log::Line& line) { log.push_back(line.text); });
        MapsInfo::SetFolder(BUILD_DIR "/assets/boards");
        MatchHost::Init();
        MapManager::Init();
        GameManager::Init();
        Config::SetSetupGameType(eGameSetupType::localSingle);
    }
    ~MatchFixture() override
    {
        MapManager::Unload();
        GameManager::SetSeats({});
        MatchHost::Init();
        Log::SetSink(_formerSink);
    }

    static Territory& Land(int place) { return *MapManager::Map()->Territories()[std::size_t(place)]; }
    static Player& Seat(int index) { return *GameManager::players[std::size_t(index)]; }

    // Seats of these names on the chosen map; all but the first are AI players.
    static void StartMatch(std::initializer_list<const char*> names)
    {
        ASSERT_TRUE(MapManager::Load());
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats seats;
        for (const char* name : names) {
            seats.push_back(std::make_unique<Player>(name));
            seats.back()->lobbyIndex = int(seats.size()) - 1;
            if (seats.size() > 1) seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::hard, AI::Persona::defensive);
        }
        GameManager::SetSeats(std::move(seats));
        GameManager::game()->SetPlayer(&Seat(0), false);
    }

    // Land in turn to every seat, with 1, 2, 3, 1, 2, … units.
    static void DealLand()
    {
        for (int i = 0; i < int(MapManager::Map()->Territories().size()); ++i) {
            if (Land(i).IsBlocker()) continue;
            Land(i).SetPlayer(&Seat(i % GameManager::PlayerCount()));
            Land(i).SetUnits(i % 3 + 1);
        }
    }

    std::vector<std::string> log;

private:
    Log::Sink _formerSink;
};
