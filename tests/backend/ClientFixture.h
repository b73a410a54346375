/*
 * Gives tests a client that starts from empty preferences and talks to a server of its own. The
 * constructor points the client at that server before Server::Init, and the destructor closes the
 * connection before it clears what the client knows. Nothing moves by itself: answers arrive while
 * Run steps the Loop and the Server.
 */
#pragma once
#include "RunningServer.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/scene/Loop.h"
#include <gtest/gtest.h>
#include <thread>

// The game's client beside a real server.
class ClientTest : public testing::Test {
protected:
    static constexpr int waiting = -1000; // for an answer

    explicit ClientTest(std::vector<std::string> serverOptions = {}) : server(std::move(serverOptions))
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        Zorv::InitializeModules();
        Zorv::ResetUserAndProgress();
        Config::SetServer(server.address);
        Server::Init();
    }
    ~ClientTest() override
    {
        Server::Close();
        Zorv::ResetUserAndProgress();
        CachedPrefs::DeleteAll();
        Config::Init();
    }

    // As a new run of the game, with what it wrote down.
    void Restart()
    {
        // Closing too early would cut off calls that are still on their way.
        Run([] { return !Server::IsBusy(); });
        Server::Close();
        Server::Init();
    }
    // Gives up after 60000 rounds of at least 2 milliseconds, about two minutes, and then fails
    // the test. `stepSeconds` is game time, so a large step brings time-outs on quickly.
    void Run(const std::function<bool()>& isDone, double stepSeconds = 0.004)
    {
        for (int i = 0; i < 60000 && !isDone(); ++i) {
            Loop::Step(stepSeconds);
            Server::Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        EXPECT_TRUE(isDone());
    }
    // Waits for the answer to what `start` asks, and returns its code.
    int Ask(const std::function<void(Zorv::Completion)>& start)
    {
        int code = waiting;
        start([&](const DServerApi&, int error) { code = error; });
        Run([&] { return code != waiting; });
        return code;
    }

    void SignUp()
    {
        EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
        EXPECT_FALSE(Zorv::IsLoggedIn());
        Zorv::SetAge(22);
        EXPECT_EQ(Ask(Zorv::CreateZorvAccountFast), SUCCESS);
    }

    RunningServer server;
};
