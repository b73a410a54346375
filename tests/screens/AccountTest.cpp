#include "Folders.h"
#include "core/settings/Config.h"
#include "screens/account/MailedCode.h"
#include "screens/settings/SettingsAccount.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

TEST(AccountTest, AnAddressShowsOnlyWhatItsOwnerNeeds)
{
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
    Config::Init();
}
