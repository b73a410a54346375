#include "MailedCode.h"
#include "RunningServer.h"
#include <gtest/gtest.h>

namespace {
Json Data(const std::string& text)
{
    return Json::Read(text);
}

// One step of a dialog; the nonce of the last one goes along.
class Dialog {
public:
    Dialog(TestGame& game, std::string operation) : _game(game), _operation(std::move(operation)) {}
    int Step(Json data)
    {
        if (!data.Find("phase")) data["phase"] = last["nextPhase"];
        data["nonce"] = last["nextNonce"];
        last = _game.Ask(_operation, data);
        return last["error"].To<int>().value_or(-1);
    }
    Json last;

private:
    TestGame& _game;
    std::string _operation;
};
} // namespace

TEST(SignInTest, AddressAndPasswordLeadBackToTheAccount)
{
    RunningServer server;
    TestGame tablet(server.port, "tablet"), desktop(server.port, "desktop");
    const Json account = tablet.CreateAccount();

    Dialog email(tablet, "ProfileSetEmail");
    EXPECT_EQ(email.Step(Data(R"({"phase":2,"email":"ann"})")), 1023);
    EXPECT_EQ(email.Step(Data(R"({"phase":2,"email":"ann@example.org"})")), 1000);
    EXPECT_EQ(email.last["nextPhase"], Json(3));
    const std::string code = CodeIn(email.last);
    EXPECT_EQ(email.Step(Data(R"({"email":"ann@example.org","code":"......"})")), 1041);
    EXPECT_EQ(email.Step(Data(R"({"email":"ann@example.org","code":")" + code + "\"}")), 1000);

    Dialog password(tablet, "ProfileSetPassword");
    EXPECT_EQ(password.Step(Data(R"({"phase":2,"password":"1234567"})")), 1012);
    EXPECT_EQ(password.Step(Data(R"({"phase":2,"password":"12345678"})")), 1000);
    EXPECT_EQ(password.Step(Data(R"({"phase":2,"password":"87654321"})")), 1001) << "without the old one";
    EXPECT_EQ(password.Step(Data(R"({"phase":1,"oldPassword":"wrong"})")), 1002);
    EXPECT_EQ(password.Step(Data(R"({"phase":1,"oldPassword":"12345678"})")), 1000);
    EXPECT_EQ(password.Step(Data(R"({"password":"87654321"})")), 1000);

    desktop.Start();
    EXPECT_EQ(desktop.Ask("SessionLogin", Data(R"({"name":"ann@example.org","password":"12345678"})"))["error"],
              Json(113));
    Json known = desktop.Ask("SessionLogin", Data(R"({"name":"ann@example.org","password":"87654321"})"));
    EXPECT_EQ(known["userID"], account["userID"]);
    EXPECT_EQ(known["hasUserPass"], Json(1));
    EXPECT_EQ(known["email"], Json("ann@example.org"));

    // One device plays at a time, the other one may take over.
    EXPECT_EQ(tablet.Ask("FriendsList")["error"], Json(2072));
    EXPECT_EQ(tablet.Ask("SessionActive")["status"], Json("OK"));
    EXPECT_EQ(desktop.Ask("FriendsList")["error"], Json(2072));

    // Who has forgotten the password proves the address, and ends what others have open.
    TestGame phone(server.port, "phone");
    phone.Start();
    Dialog reset(phone, "ProfileResetPassword");
    EXPECT_EQ(reset.Step(Data(R"({"phase":1,"email":"bob@example.org"})")), 1031);
    EXPECT_EQ(reset.Step(Data(R"({"phase":1,"email":"ann@example.org"})")), 1000);
    const std::string former = CodeIn(reset.last);
    EXPECT_EQ(reset.Step(Data(R"({"phase":2})")), 1000) << "another code";
    const std::string newer = CodeIn(reset.last);
    EXPECT_EQ(reset.Step(Data(R"({"email":"ann@example.org","code":")" + former + "\"}")), 1041);
    EXPECT_EQ(reset.Step(Data(R"({"email":"ann@example.org","code":")" + newer + "\"}")), 1000);
    EXPECT_EQ(reset.Step(Data(R"({"email":"ann@example.org","password":"secret and long"})")), 1000);
    EXPECT_EQ(tablet.Ask("FriendsList")["error"], Json(32));
    EXPECT_EQ(phone.Ask("SessionLogin", Data(R"({"name":"ann@example.org","password":"secret and long"})"))["userID"],
              account["userID"]);
}

TEST(SignInTest, GuessingEnds)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    game.Start();
    int last = 0;
    for (int i = 0; i < 11; ++i)
        last = *game.Ask("SessionLogin", Data(R"({"name":"ann","password":"?"})"))["error"].To<int>();
    EXPECT_EQ(last, 105);
}
