#include "server/Content.h"
#include "Folders.h"
#include "RunningServer.h"
#include "data/TranslationData.h"
#include "engine/base/SafeFile.h"
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace {
// All that stands in an answer or a file, one text a line.
std::string Texts(const Json& values)
{
    if (const std::string* text = values.As<std::string>()) return *text + "\n";
    std::string all;
    for (const Json& item : values.Items()) all += Texts(item);
    for (const auto& [key, value] : values.Members()) all += Texts(value);
    return all;
}
} // namespace

TEST(ContentTest, EachPlayerIsAnsweredInTheirLanguage)
{
    RunningServer server;
    TestGame ann(server.port, "tablet"), bob(server.port, "desktop");
    ann.CreateAccount(), bob.CreateAccount();
    ann.Ask("SessionSetLanguage", Json::Object{{"lang", "ru"}});

    const auto nameOfMapPack = [](TestGame& game) { return Texts(game.Ask("ShopGetItems")["mapPacks"]); };
    const auto& name = *TranslationData::mapPack().mapPack_europe_name();
    EXPECT_NE(nameOfMapPack(ann).find(name.ru), std::string::npos);
    EXPECT_NE(nameOfMapPack(bob).find(name.en), std::string::npos);

    const Json answer =
        ann.Ask("ProfileSetEmail", Json::Object{{"phase", 2}, {"email", "ann@example.org"}, {"nonce", ""}});
    const std::string letter = SafeFile::Read(*answer["letter"].To<std::string>()).value();
    EXPECT_NE(letter.find("Subject: =?UTF-8?B?0JLQsNGIINC60L7QtCDQtNC70Y8gWk9SVg==?=\r\n"), std::string::npos)
        << letter;
    EXPECT_NE(letter.find("\r\n\r\nВаш код: "), std::string::npos) << letter;
}

// An operator's own text stays; a row that nobody wrote would show its key.
TEST(ContentTest, FilesNameTextsThatAreThere)
{
    EXPECT_EQ(Content::InLanguage("Half price!"), "Half price!");
    Content content(SourceFolder() + "/server/content");
    for (const char* file : {"milestones", "news", "server", "store"}) {
        ASSERT_TRUE(content[file].IsObject()) << file;
        EXPECT_EQ(Texts(content[file]).find("server_"), std::string::npos) << file;
    }
}

// An operator is in the middle of it, or makes a mistake. Who starts the server then hears of it.
TEST(ContentTest, ABrokenFileChangesNothingForPlayers)
{
    const std::string content = testing::TempDir() + "/broken-content", news = content + "/news.toml";
    std::filesystem::remove_all(content);
    std::filesystem::copy(SourceFolder() + "/server/content", content);
    const std::string usual = SafeFile::Read(news).value();
    Content running(content);
    const Json before = running["news"];
    EXPECT_TRUE(before["post"].IsList());
    for (const char* line : {"[[", "[post", "id =", "id = 99999-99", "\xff"}) {
        SafeFile::Write(news, usual + "\n" + line + "\n");
        EXPECT_THROW(Content{content}, std::runtime_error) << line;
    }
    std::this_thread::sleep_for(std::chrono::seconds(3)); // until it looks again
    EXPECT_EQ(running["news"], before);
}
