#include "server/Content.h"
#include "Folders.h"
#include "RunningServer.h"
#include "data/TranslationData.h"
#include "engine/base/SafeFile.h"
#include <gtest/gtest.h>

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
