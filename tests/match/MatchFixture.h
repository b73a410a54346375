/*
 * Base of the match tests, which resets the global managers before each test and clears them
 * afterwards. The constructor loads no board; that happens in StartMatch or LoadRow, or during a
 * full set-up through Begin. Land and Seat look up the current global state on each call, so a
 * reference taken from them is of no use once the board or the seats are replaced.
 */
#pragma once
#include "Folders.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

// A clean program with the classic board. What the rules log is kept for the tests.
class MatchFixture : public testing::Test {
protected:
    MatchFixture()
    {
        Loop::Reset();
        Platform::Init({});
        // The sink captures this object, so the destructor must put the former one back before the
        // fixture is gone.
        _formerSink = Log::SetSink([this](const Log::Line& line) { log.push_back(line.text); });
        MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
        MatchHost::Init();
        MapManager::Init();
        GameManager::Init();
        Config::SetSetupGameType(eGameSetupType::localSingle);
    }
    ~MatchFixture() override
    {
        MatchHost::Init(); // the test's own groups are gone
        MapManager::Unload();
        GameManager::SetSeats({});
        // Comes last, so that messages from the clean-up above still find a living log.
        Log::SetSink(_formerSink);
    }

    // Neither this nor Seat checks its index, and a board must be loaded, as Map() is
    // dereferenced.
    static Territory& Land(int place) { return *MapManager::Map()->Territories()[std::size_t(place)]; }
    static Player& Seat(int index) { return *GameManager::players[std::size_t(index)]; }

    // Seats of these names on the chosen map; all but the first are AI players.
    static void StartMatch(std::initializer_list<const char*> names)
    {
        // A board that is already there stays, so LoadRow can be called first to play on a row.
        if (!MapManager::Map()) MapManager::Load();
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats seats;
        for (const char* name : names) {
            seats.push_back(std::make_unique<Player>(name));
            seats.back()->lobbyIndex = int(seats.size()) - 1;
            if (seats.size() > 1)
                seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::hard, AI::Persona::defensive);
        }
        GameManager::SetSeats(std::move(seats));
        GameManager::game()->SetPlayer(&Seat(0), false);
    }

    static GameManager::Seats People(int count)
    {
        GameManager::Seats seats;
        for (int i = 0; i < count; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
        }
        return seats;
    }

    // A match from its set-up on, between people; among zombies the last seat is the horde's.
    static void Begin(eGameMode mode, int count, bool doShuffle = false)
    {
        GameManager::gameMode = mode;
        GameManager::Seats seats = People(count);
        if (mode == eGameMode::ZombieApocalypse)
            seats.back()->SetupAI(AI::Type::zombie, AI::Difficulty::medium, AI::Persona::zombie);
        // ASSERT_TRUE leaves just this function when it fails: Start is skipped, but the calling
        // test goes on.
        ASSERT_TRUE(GameManager::Setup(doShuffle, std::move(seats)));
        GameManager::Start();
    }

    // Land in turn to every seat, with 1, 2, 3, 1, 2, … units.
    static void DealLand()
    {
        // The seat follows from the place and not from the land dealt so far, so a blocker costs
        // its seat a territory. On 42 territories with three seats, blockers at 5 and 17 both fall
        // to seat 2, which gets 12 instead of 14.
        for (int i = 0; i < int(MapManager::Map()->Territories().size()); ++i) {
            if (Land(i).IsBlocker()) continue;
            Land(i).SetPlayer(&Seat(i % GameManager::PlayerCount()));
            Land(i).SetUnits(i % 3 + 1);
        }
    }

    // A board of so many territories in one row, a region every three, and further links between any two.
    void LoadRow(int count, std::vector<std::pair<int, int>> links = {})
    {
        // The old board may still refer to row, so it goes before row is overwritten.
        MapManager::Unload();
        row = {};
        row.id = "row";
        for (int i = 0; i < count; ++i) {
            MapTerritoryInfo& land = row.territories.emplace_back();
            land.id = i;
            land.name = "Land " + std::to_string(i);
            land.regionID = i / 3;
            land.startPosition = {10 * i, 0, 0};
            if (i > 0) links.emplace_back(i - 1, i);
            // The first of every three territories opens a region. Seven territories give three
            // regions with the bonuses 2, 3 and 4, the last with a single territory.
            if (i % 3) continue;
            MapRegionInfo& region = row.regions.emplace_back();
            region.id = i / 3;
            region.captureBonus = i / 3 + 2;
        }
        // Each link is entered at both ends. Nothing filters duplicates, so a pair that is already
        // neighbours in the row would be listed twice.
        for (auto [a, b] : links) {
            row.territories[std::size_t(a)].links.push_back(b);
            row.territories[std::size_t(b)].links.push_back(a);
        }
        MapManager::SetBoard(std::make_unique<Map>(row));
    }

    std::vector<int> Links(int place) const
    {
        std::vector<int> ids;
        for (const Territory* link : Land(place).Links()) ids.push_back(link->ID());
        return ids;
    }

    std::vector<std::string> log;
    // Must outlive the board built from it, which holds because the destructor unloads the map
    // before the members go.
    MapInfo row;

private:
    Log::Sink _formerSink;
};
