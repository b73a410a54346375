#include "RunningServer.h"
#include <gtest/gtest.h>

TEST(AccountsTest, AnAccountNeedsOnePressAndOutlivesARestart)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    Json nobody = game.Start();
    EXPECT_EQ(nobody["userID"], Json(0));
    EXPECT_GE(game.session.size(), 8u);

    Json data;
    data["age"] = 22;
    Json created = game.Ask("SessionNewUserFast", data);
    EXPECT_EQ(created["newUser"], Json(1));
    EXPECT_GT(created["userID"].To<int>().value(), 0);

    server.End(SIGTERM);
    server.Start();
    game.Hang();
    Json known = game.Start();
    EXPECT_EQ(known["userID"], created["userID"]);
    EXPECT_EQ(known["displayName"], created["displayName"]);
    EXPECT_EQ(known.Find("newUser"), nullptr);
}

TEST(AccountsTest, WhoBeginsAfterALogOutFindsTheSameLanguage)
{
    RunningServer server;
    TestGame game(server.port, "desktop");
    game.CreateAccount();
    game.Ask("SessionSetLanguage", Json::Object{{"lang", "fr"}});
    game.Ask("SessionLogout");
    EXPECT_EQ(game.Ask("SessionNewUserFast", Json::Object{{"age", 22}})["language"], Json("fr"));
}
