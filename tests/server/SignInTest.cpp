/*
 * Plays the dialogs by which an account gets an address and a password and is found again through
 * them. Five tests start a RunningServer and let TestGame devices talk to its port; the two that
 * only count requests use TestServices in-process. Dialog carries the phase and the nonce of one
 * answer into the next request, so its steps have to come in order. CodeIn gets the mailed code by
 * way of the last answer, which the next step overwrites. A step that went well has 1000 as its
 * error.
 */
#include "MailedCode.h"
#include "RunningServer.h"
#include "TestServices.h"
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
    // A phase in data wins, otherwise the nextPhase of the last answer is used. The nonce is set
    // in any case; before the first step last is null, so there is nothing to carry over. Returns
    // the answer's error, or -1 if it has no number there.
    int Step(Json data)
    {
        if (!data.Find("phase")) data["phase"] = last["nextPhase"];
        data["nonce"] = last["nextNonce"];
        last = _game.Ask(_operation, data);
        return last["error"].To<int>().value_or(-1);
    }
    Json last;

private:
    // A reference, so the game has to outlive the dialog.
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
    // Taken now, because the wrong code sent next replaces email.last. That failure doesn't use up
    // the right code.
    const std::string code = CodeIn(email.last);
    EXPECT_EQ(email.Step(Data(R"({"email":"ann@example.org","code":"......"})")), 1041);
    EXPECT_EQ(email.Step(Data(R"({"email":"ann@example.org","code":")" + code + "\"}")), 1000);

    Dialog password(tablet, "ProfileSetPassword");
    // Seven characters are too few, eight will do.
    EXPECT_EQ(password.Step(Data(R"({"phase":2,"password":"1234567"})")), 1012);
    EXPECT_EQ(password.Step(Data(R"({"phase":2,"password":"12345678"})")), 1000);
    // Once there is a password, phase 2 can't be entered directly: phase 1 has to prove the old
    // one, and its answer leads on to the step that takes the new one.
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
    // SessionActive claims the account for the tablet, after which the desktop is the one that
    // gets 2072.
    EXPECT_EQ(tablet.Ask("SessionActive")["status"], Json("OK"));
    EXPECT_EQ(desktop.Ask("FriendsList")["error"], Json(2072));

    // Who has forgotten the password proves the address, and ends what others have open.
    TestGame phone(server.port, "phone");
    phone.Start();
    Dialog reset(phone, "ProfileResetPassword");
    EXPECT_EQ(reset.Step(Data(R"({"phase":1,"email":"bob@example.org"})")), 1031);
    EXPECT_EQ(reset.Step(Data(R"({"phase":1,"email":"ann@example.org"})")), 1000);
    EXPECT_EQ(reset.Step(Data(R"({"phase":2})")), 1000) << "another letter";
    EXPECT_EQ(reset.Step(Data(R"({"email":"ann@example.org","code":")" + CodeIn(reset.last) + "\"}")), 1000);
    EXPECT_EQ(reset.Step(Data(R"({"email":"ann@example.org","password":"secret and long"})")), 1000);
    // 32 and not 2072: this session wasn't put aside for another device, it has ended.
    EXPECT_EQ(tablet.Ask("FriendsList")["error"], Json(32));
    EXPECT_EQ(phone.Ask("SessionLogin", Data(R"({"name":"ann@example.org","password":"secret and long"})"))["userID"],
              account["userID"]);
}

// A code that somebody comes back to after hours gives way to a new one. What an answer would have said, had it not got
// lost, the player's data tell.
TEST(SignInTest, LateCodesAndLostAnswersLeadOn)
{
    RunningServer server;
    TestGame ann(server.port, "tablet");
    ann.CreateAccount();
    Dialog email(ann, "ProfileSetEmail");
    ASSERT_EQ(email.Step(Data(R"({"phase":2,"email":"ann@a.org"})")), 1000);
    const std::string old = CodeIn(email.last);
    // Opens the running server's own database to make the code and the steps older than they are,
    // instead of waiting.
    Database books(server.folder + "/server/server.db");
    books.Do("UPDATE codes SET made = made - 10000");
    books.Do("UPDATE steps SET until = until - 10000");
    EXPECT_EQ(email.Step(Json::Object{{"email", "ann@a.org"}, {"code", old}}), 1041);
    // The phase alone, without a code, brings a new letter, although the earlier step has run out.
    ASSERT_EQ(email.Step(Data(R"({"phase":3})")), 1000);
    EXPECT_EQ(email.Step(Json::Object{{"email", "ann@a.org"}, {"code", CodeIn(email.last)}}), 1000);

    EXPECT_EQ(ann.Ask("SessionWhoAmI")["email"], Json("ann@a.org"));
    // Zero here and something else once the password is set, by which a game that missed the
    // answer can tell that there is news.
    EXPECT_EQ(ann.Ask("SessionUpdateTimes")["messages"], Json(0));
    ann.Ask("ProfileSetPassword", Data(R"({"phase":2,"password":"12345678"})"));
    EXPECT_NE(ann.Ask("SessionUpdateTimes")["messages"], Json(0));
}

// Whoever guesses is stopped, in any letter case, and the player isn't.
TEST(SignInTest, GuessingEnds)
{
    RunningServer server;
    TestGame ann(server.port, "tablet"), eve(server.port, "desktop"), phone(server.port, "phone");
    ann.CreateAccount();
    ann.Ask("ProfileSetName", Data(R"({"firstID":1,"lastID":1,"versionID":7})"));
    ann.Ask("ProfileSetPassword", Data(R"({"phase":2,"password":"12345678"})"));
    eve.CreateAccount();
    int login = 0;
    for (int i = 0; i < 11; ++i) {
        // Two spellings in turn, six of one and five of the other, so a count kept apart for each
        // spelling would see six guesses at most instead of eleven.
        const std::string name = i % 2 ? "Able Acorn 7" : "ABLE acorn 7";
        login = *eve.Ask("SessionLogin", Json::Object{{"name", name}, {"password", "?"}})["error"].To<int>();
    }
    EXPECT_EQ(login, 105);
    phone.Start();
    // The owner has the right password on another device and gets in, so the stop doesn't lie on
    // the name alone.
    EXPECT_EQ(phone.Ask("SessionLogin", Data(R"({"name":"Able Acorn 7","password":"12345678"})"))["hasUserPass"],
              Json(1));
}

// Others neither fill her mailbox nor keep her from a new password, and can't guess her code.
TEST(SignInTest, AStrangerWhoAsksForCodesChangesNothingForTheOwner)
{
    RunningServer server;
    TestGame tablet(server.port, "tablet"), ann(server.port, "phone"), eve(server.port, "desktop");
    tablet.CreateAccount();
    Dialog email(tablet, "ProfileSetEmail");
    email.Step(Data(R"({"phase":2,"email":"ann@a.org"})"));
    EXPECT_EQ(email.Step(Json::Object{{"email", "ann@a.org"}, {"code", CodeIn(email.last)}}), 1000);
    // Counts the files in the outbox; the empty braces stand for the end iterator.
    auto letters = [&] {
        return std::distance(std::filesystem::directory_iterator(server.folder + "/server/outbox"), {});
    };
    const auto before = letters();

    ann.Start(), eve.Start();
    Dialog annsReset(ann, "ProfileResetPassword"), evesReset(eve, "ProfileResetPassword");
    // Six spellings of one address. Each request is answered with 1000, whether or not a letter
    // goes out.
    for (const char* address : {"ann@a.org", "Ann@a.org", "ANn@a.org", "ANN@a.org", "anN@a.org", "aNN@a.org"})
        EXPECT_EQ(evesReset.Step(Json::Object{{"phase", 1}, {"email", address}}), 1000);
    EXPECT_EQ(annsReset.Step(Data(R"({"phase":1,"email":"ann@a.org"})")), 1000);
    // Asked after Ann has her letter, so that her code is shown to outlast a stranger's later
    // request.
    EXPECT_EQ(evesReset.Step(Data(R"({"phase":1,"email":"ann@a.org"})")), 1000);
    // Eight requests since the first count, but three letters.
    EXPECT_EQ(letters(), before + 3);

    const std::string code = CodeIn(annsReset.last);
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(evesReset.Step(Json::Object{{"phase", 2}, {"email", "ann@a.org"}, {"code", "......"}}), 1041);
    // After five wrong tries even the right code is refused in this dialog, while the same code
    // still works in Ann's own.
    EXPECT_EQ(evesReset.Step(Json::Object{{"phase", 2}, {"email", "ann@a.org"}, {"code", code}}), 1041) << "too late";
    EXPECT_EQ(annsReset.Step(Json::Object{{"email", "ann@a.org"}, {"code", code}}), 1000);
    EXPECT_EQ(annsReset.Step(Data(R"({"email":"ann@a.org","password":"secret and long"})")), 1000);
    EXPECT_EQ(evesReset.Step(Data(R"({"phase":2})")), 1041) << "the reset is over for all";

    int error = 0;
    for (int i = 0; i < 30; ++i) error = evesReset.Step(Data(R"({"phase":1,"email":"ann@a.org"})"));
    EXPECT_EQ(error, 105);
}

// Somebody else may read the former mailbox.
TEST(SignInTest, AFormerAddressLeadsNowhere)
{
    RunningServer server;
    TestGame ann(server.port, "phone"), eve(server.port, "desktop");
    ann.CreateAccount(), eve.Start();
    // Goes through a whole dialog of its own, letter and code, and returns the outcome of the
    // second step.
    auto setAddress = [&](const char* address) {
        Dialog email(ann, "ProfileSetEmail");
        email.Step(Json::Object{{"phase", 2}, {"email", address}});
        return email.Step(Json::Object{{"email", address}, {"code", CodeIn(email.last)}});
    };
    ASSERT_EQ(setAddress("old@a.org"), 1000);
    Dialog reset(eve, "ProfileResetPassword");
    ASSERT_EQ(reset.Step(Data(R"({"phase":1,"email":"OLD@a.org"})")), 1000);
    // The code is fresh and not yet used. It stops working because the account moves to another
    // address in between.
    const std::string code = CodeIn(reset.last);
    ASSERT_EQ(setAddress("new@a.org"), 1000);
    EXPECT_EQ(reset.Step(Json::Object{{"email", "old@a.org"}, {"code", code}}), 1041);
}

// Everybody waits for the one thread that makes them.
TEST(SignInTest, NobodyAsksForManyPasswordsAtOnce)
{
    TestServices services(2);
    // Adds up the answers equal to done, where true counts as 1: ten of 400 get through.
    int granted = 0;
    for (int i = 0; i < 400; ++i)
        granted +=
            services.Ask(1, "ProfileSetPassword", Data(R"({"phase":2,"password":"12345678"})")) == TestServices::done;
    EXPECT_EQ(granted, 10);
    // The limit belongs to the account, so the second one still gets its turn.
    EXPECT_EQ(services.Ask(2, "ProfileSetPassword", Data(R"({"phase":2,"password":"12345678"})")), TestServices::done);
}

// The answers tell who has an account.
TEST(SignInTest, NobodyTriesALongListOfAddresses)
{
    TestServices services(1);
    int answered = 0;
    for (int i = 0; i < 200; ++i) {
        // A new address each time, so the limit has to count who asks and not what is asked for.
        const Json data = Json::Object{{"phase", 1}, {"email", std::to_string(i) + "@a.org"}};
        answered += services.Ask(1, "ProfileResetPassword", data) == TestServices::done;
    }
    EXPECT_EQ(answered, 60);
}
