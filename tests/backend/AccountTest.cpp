/*
 * Takes an account through its mail address and password flows against the running server, and
 * separately checks how a ban or a suspension is read from the server's data. The account flows
 * are made of steps: SetFlow picks the flow, and each step waits for its code before the next is
 * taken. A refused step can be tried again.
 */
#include "ClientFixture.h"
#include "MailedCode.h"
#include "backend/account/ZorvUser.h"
#include "core/device/NetworkTime.h"

using Flow = ZorvUserAccount::UserFlow;

TEST_F(ClientTest, AnAccountIsSecuredAndFoundAgainByMail)
{
    SignUp();
    const int64_t id = Zorv::UserID();
    const auto& calls = GameData::serverApi();
    const std::string address = "ann@example.org";
    auto account = []() -> ZorvUserAccount& { return Zorv::User().Account(); };
    // Starts one step of the current flow and runs the client until its callback has replaced the
    // `waiting` value. The account is looked up anew each time, so no reference is kept across the
    // log-out.
    auto step = [&](void (ZorvUserAccount::*ask)(ZorvUserAccount::Callback, const std::string&),
                    const std::string& typed) {
        int result = waiting;
        (account().*ask)([&](int code) { result = code; }, typed);
        Run([&] { return result != waiting; });
        return result;
    };
    using Account = ZorvUserAccount;

    account().SetFlow(Flow::AddEmailPassword);
    EXPECT_EQ(step(&Account::EnterEmail, "ann"), ACCOUNT_EMAIL_INVALID);
    EXPECT_EQ(step(&Account::EnterEmail, address), ACCOUNT_SUCCESS);
    EXPECT_EQ(step(&Account::VerifyCode, "......"), ACCOUNT_INVALID_CODE);
    EXPECT_FALSE(account().HasEmail());
    int resent = waiting;
    account().ResendCode([&](int code) { resent = code; });
    Run([&] { return resent != waiting; });
    EXPECT_EQ(resent, ACCOUNT_SUCCESS);
    // The code to type is read from the data that the call last loaded.
    EXPECT_EQ(step(&Account::VerifyCode, CodeIn(*calls.ProfileSetEmail()->LoadedData())), ACCOUNT_SUCCESS);
    EXPECT_EQ(account().Email(), address);
    EXPECT_EQ(step(&Account::ResetPassword, "correct horse"), ACCOUNT_SUCCESS);

    account().Reset();
    account().SetFlow(Flow::UpdatePassword);
    EXPECT_EQ(step(&Account::EnterPassword, "wrong"), ACCOUNT_OLD_PASSWORD_INVALID);
    EXPECT_EQ(step(&Account::EnterPassword, "correct horse"), ACCOUNT_SUCCESS);
    EXPECT_EQ(step(&Account::ResetPassword, "battery staple"), ACCOUNT_SUCCESS);

    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_FALSE(account().HasEmail());
    // From here on nobody is signed in, and the mail address alone has to lead back to the
    // account.
    account().SetFlow(Flow::ForgotPassword);
    EXPECT_EQ(step(&Account::ForgotPassword, "bob@example.org"), ACCOUNT_EMAIL_NOT_FOUND);
    EXPECT_EQ(step(&Account::ForgotPassword, address), ACCOUNT_SUCCESS);
    EXPECT_EQ(step(&Account::VerifyCode, CodeIn(*calls.ProfileResetPassword()->LoadedData())), ACCOUNT_SUCCESS);
    EXPECT_EQ(step(&Account::ResetPassword, "a third one"), ACCOUNT_SUCCESS);
    EXPECT_EQ(Ask([&](Zorv::Completion then) { Zorv::LoginZorv(address, "a third one", std::move(then)); }), SUCCESS);
    EXPECT_EQ(Zorv::UserID(), id);
}

TEST(BanTest, ASuspensionEndsByItself)
{
    using enum ZorvUserBan::BanType;
    const int64_t now = NetworkTime::UtcNow().UnixSeconds();
    struct Case {
        int canPlay;
        int64_t until;
        ZorvUserBan::BanType type;
        std::string remaining;
    };
    // The remaining time is cut to whole hours, so 5430 seconds, a little over an hour and a half,
    // read "1h", while 30 seconds still read "1m" and not zero. An end of 0 means a ban without
    // end, and an end that has passed means none.
    for (const auto& [canPlay, until, type, remaining] :
         {Case{1, now + 60, None, ""}, Case{0, 0, Ban, ""}, Case{0, now + 5430, Suspension, "1h"},
          Case{0, now + 30, Suspension, "1m"}, Case{0, now - 2, None, ""}}) {
        ZorvUserBan ban;
        ban.Parse(Json::Object{{"canPlayStrangers", canPlay}, {"suspensionTimeEnds", until}});
        EXPECT_EQ(ban.Type(), type) << until - now;
        EXPECT_EQ(ban.GetFormattedSuspensionRemaining(), remaining) << until - now;
    }
}
