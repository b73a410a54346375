/*
 * Covers what a player meets when securing an account: the masked address, the code taken from a
 * mailed letter and the dialog for a password. The first two are static functions checked against
 * tables. The dialog runs on real screens with key presses, while a carrier set on DServerApi
 * answers in place of a server.
 */
#include "Folders.h"
#include "RealScreensFixture.h"
#include "core/settings/Config.h"
#include "data/DServerApi.h"
#include "engine/controls/TextField.h"
#include "engine/scene/Loop.h"
#include "screens/account/MailedCode.h"
#include "screens/account/OverlaySecureAccount.h"
#include "screens/account/OverlaySecureAccountComplete.h"
#include "screens/settings/SettingsAccount.h"
#include "ui/screens/OverlayScreen.h"
#include <filesystem>
#include <fstream>

TEST(AccountTest, AnAddressShowsOnlyWhatItsOwnerNeeds)
{
    // Stars match the hidden characters, not bytes: "jürgen" has six characters and gets "j" and
    // five stars. Without a full address the answer is eight stars, whatever the length.
    const std::pair<const char*, const char*> cases[] = {
        {"anna.berg@home.org", "a********@h***.org"},
        {"a@b.c", "a@b.c"},
        {"jürgen@home.org", "j*****@h***.org"},
        {"anna.berg@home", "********"},
        {"nobody", "********"},
    };
    for (const auto& [address, shown] : cases) EXPECT_EQ(SettingsAccount::ObfuscateEmail(address), shown);
}

TEST(AccountTest, OnlyLettersOfThisMachineAreRead)
{
    const std::string file = std::filesystem::temp_directory_path() / "letter-of-the-account-test.txt";
    const std::pair<const char*, const char*> cases[] = {
        {"Your code is 7KQ4MR\n\nEnter it in the game.", "7KQ4MR"},
        {"你的验证码：7KQ4MR\n\n请在 15 分钟内在游戏中输入。", "7KQ4MR"},
        {"Your code is 7kq4mr", ""},
        {"BEWARE: 7KQ4MR or SECRET", ""},
        {"", ""},
    };
    for (const auto& [letter, code] : cases) {
        std::ofstream(file) << letter;
        Config::SetServer("127.0.0.1:8380");
        EXPECT_EQ(MailedCode::Read(file), code);
        Config::SetServer("play.example:8380");
        EXPECT_EQ(MailedCode::Read(file), "");
    }
    std::filesystem::remove(file);
    // The loop ends with the foreign server set, so the configuration is loaded anew.
    Config::Init();
}

using AccountDialogsTest = RealScreensFixture;

// A guest's name was made up: whoever is logged out without having read it doesn't come back.
TEST_F(AccountDialogsTest, WhoSavesAPasswordByTwoPressesStillReadsWhatToSignInWith)
{
    BuildScreens({"home"}, {"account/dialogs"});
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(1);
    DServerApi::SetCarrier([](const DServerApi&, Json::Object, const DServerApi::Result& result) {
        const Json reply = Json::Object{{"error", int(ACCOUNT_SUCCESS)}};
        result(&reply, SUCCESS);
    });
    auto& secure = *UIManager::overlay()->Module<OverlaySecureAccount>();
    auto& secured = *UIManager::overlay()->Module<OverlaySecureAccountComplete>();
    secure.OpenModule();
    Loop::RunFor(1);
    for (const char* field : {"field", "confirm"}) {
        auto& password = *PartFinder::Get<TextField>(secure.Self(), std::string("all/panel/contents/") + field);
        password.SetValue("Seven Seas");
        password.Select();
    }
    // The first pass presses twice, 0.1 seconds apart: the second press must not close the dialog
    // that the first one brought up. A second later, a single press does close it.
    for (int presses : {2, 1}) {
        for (int i = 0; i < presses; ++i) {
            Tap(KeyCode::Return);
            Loop::RunFor(0.1);
        }
        EXPECT_EQ(secured.IsModuleOpen(), presses == 2);
        Loop::RunFor(1);
    }
    // The carrier is static and would otherwise answer later tests.
    DServerApi::SetCarrier({});
}
