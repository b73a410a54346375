/*
 * Follows values from CachedPrefs through Preferences into a JSON file and back, and checks the
 * cipher Des56Bit on its own. StartAgain imitates a new run of the program: it resets Loop, opens
 * the file and only then fills the cache from it. Time is the stepped time of Loop, so a minute
 * passes without waiting. The death test lets a child process write and be killed, then reads in
 * the parent what was left on disk.
 */
#include "engine/base/Preferences.h"
#include "Folders.h"
#include "core/settings/CachedPrefs.h"
#include "core/settings/Des56Bit.h"
#include "core/settings/Settings.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/scene/Loop.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

namespace {
class CachedPrefsTest : public testing::Test {
protected:
    // Named after the test: the process that a death test starts has to find the same file.
    std::string file = BuildFolder() + "/preferences-" +
                       std::string(testing::UnitTest::GetInstance()->current_test_info()->name()) + ".json";
    void SetUp() override { StartAgain(); }
    void TearDown() override { std::filesystem::remove(file); }
    void StartAgain()
    {
        Loop::Reset();
        Preferences::Open(file);
        CachedPrefs::Init();
    }
};
using CachedPrefsDeathTest = CachedPrefsTest;
} // namespace

TEST_F(CachedPrefsTest, TheFirstDefaultStaysForTheRun)
{
    EXPECT_FALSE(CachedPrefs::Has("flag"));
    EXPECT_TRUE(CachedPrefs::Get("flag", true));
    // The first call has cached its default, so this second default is no longer asked for, and
    // Has turns true. Only Delete makes room for another.
    EXPECT_TRUE(CachedPrefs::Get("flag", false));
    EXPECT_TRUE(CachedPrefs::Has("flag"));
    CachedPrefs::Delete("flag");
    EXPECT_FALSE(CachedPrefs::Has("flag"));
    EXPECT_FALSE(CachedPrefs::Get("flag", false));

    CachedPrefs::Set("text", std::nullopt);
    EXPECT_EQ(CachedPrefs::Get("text", std::nullopt), std::nullopt);
    // The cache can tell null from empty text, the store can't: once the cache is filled from it
    // again, the null comes back as "".
    CachedPrefs::Init();
    EXPECT_EQ(CachedPrefs::Get("text", std::nullopt), "");
}

TEST_F(CachedPrefsTest, WithoutCacheTheStoreAloneIsAsked)
{
    CachedPrefs::Set("number", 1);
    // With false as the last argument the cache is left out. The store now has 2 while the cache
    // goes on answering 1.
    CachedPrefs::Set("number", 2, false);
    EXPECT_EQ(CachedPrefs::Get("number", 0), 1);
    EXPECT_EQ(CachedPrefs::Get("number", 0, false), 2);
}

TEST_F(CachedPrefsTest, ReadsWhatWasNeverEnciphered)
{
    for (const char* plain : {"1", "0.75", "-1"}) Preferences::Set(plain, plain);
    EXPECT_TRUE(CachedPrefs::Get("1", false));
    EXPECT_EQ(CachedPrefs::Get("0.75", 0.0f), 0.75f);
    EXPECT_EQ(CachedPrefs::Get("-1", 0), -1);
    // "1234" is valid Base64 for three bytes, less than one block of the cipher. It deciphers to
    // nothing, so the default is given.
    Preferences::Set("Base64 by chance", "1234");
    EXPECT_EQ(CachedPrefs::Get("Base64 by chance", 5), 5);
}

TEST_F(CachedPrefsTest, ChangesReachTheDiskOnceAMinuteOfGameTime)
{
    auto frame = [] {
        Loop::Step(1);
        CachedPrefs::Flush();
    };
    // The minute doesn't start with the change: 30 + 30 = 60 seconds are not enough yet, and the
    // 61st brings the write.
    Loop::Step(30);
    CachedPrefs::Set("key", 1);
    for (int i = 0; i < 30; ++i) frame();
    EXPECT_TRUE(CachedPrefs::HasUpdatedPrefs);
    frame();
    EXPECT_FALSE(CachedPrefs::HasUpdatedPrefs);
}

TEST_F(CachedPrefsTest, ABrokenFileCostsOneValue)
{
    for (const char* key : {"a", "b", "c"}) CachedPrefs::Set(key, key);
    ASSERT_TRUE(Preferences::SaveNow());
    std::string text = *SafeFile::Read(file);
    // Overwrites the opening quote of one key with a byte that UTF-8 never contains. The entries
    // before and after it have to survive.
    text[text.find("\"b\"")] = '\xFF';
    SafeFile::Write(file, text);

    auto former = Log::SetSink([](const Log::Line&) {});
    StartAgain();
    Log::SetSink(former);
    std::filesystem::remove(file + ".unreadable1");
    EXPECT_EQ(CachedPrefs::Get("a", "") + CachedPrefs::Get("b", "?") + CachedPrefs::Get("c", ""), "a?c");
}

TEST_F(CachedPrefsDeathTest, AKillLosesNothingOlderThanTheLastFlush)
{
    // In this style the child starts the program anew and runs this test from its beginning,
    // instead of going on from a fork.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    auto play = [this] {
        Settings::SetLanguage(eLanguage::tr);
        // 61 steps pass the minute, so the language is written. The file may appear after Flush
        // has returned, hence the wait before going on.
        for (int i = 0; i < 61; ++i) {
            Loop::Step(1);
            CachedPrefs::Flush();
        }
        while (!std::filesystem::exists(file)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Only one second follows this change, so it is still unwritten at the kill and the parent
        // finds the default name.
        Settings::SetName("after the flush");
        Loop::Step(1);
        CachedPrefs::Flush();
        raise(SIGKILL);
    };
    EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");
    StartAgain();
    EXPECT_EQ(Settings::Language(), eLanguage::tr);
    EXPECT_EQ(Settings::name(), "Player");
}

TEST(Des56BitTest, KeepsTheFormThatTheBackendShares)
{
    const std::string key = "0123456789abcdef0123456789abcdef";
    EXPECT_EQ(Des56Bit::Decrypt("Hf0DBAUGBwi/aRmt6detUl7+JJSLnYiS", key), "Grüße, Σ"); // made by another program

    // Padding is always added: no text still fills one block of 8 bytes, 12 characters in Base64,
    // and 8 bytes fill two blocks, 24 characters.
    EXPECT_EQ(Des56Bit::Encrypt("").size(), 12u);
    EXPECT_EQ(Des56Bit::Encrypt("12345678").size(), 24u);
    EXPECT_EQ(Des56Bit::Encrypt("same", key), Des56Bit::Encrypt("same", key));
    // A key that is too short counts as none at all.
    EXPECT_EQ(Des56Bit::Encrypt("same", "short"), Des56Bit::Encrypt("same"));
    // The keys have 32, 8, 9 and 0 characters, to cover both sides of the shortest length.
    for (const std::string& text : {"", "a", "12345678", "tab\tand\nline", "日本語 😀"})
        for (const std::string& with :
             {key, std::string("8 exactly").substr(1), std::string("123456789"), std::string()})
            EXPECT_EQ(Des56Bit::Decrypt(Des56Bit::Encrypt(text, with), with), text) << with;
    // Control characters at the ends are dropped after deciphering, but the tab and the line break
    // inside a text above stay.
    EXPECT_EQ(Des56Bit::Decrypt(Des56Bit::Encrypt(std::string_view("\0a\4", 3))), "a");
}

TEST(Des56BitTest, AnswersNothingForWhatItCantDo)
{
    EXPECT_EQ(Des56Bit::Decrypt(""), "");
    EXPECT_EQ(Des56Bit::Decrypt("1234"), "");
    EXPECT_EQ(Des56Bit::Decrypt("AAAAAAAAAAAAAAAA"), ""); // no whole block
    EXPECT_THROW(Des56Bit::Decrypt("no Base64!"), std::invalid_argument);

    std::string logged;
    auto former = Log::SetSink([&](const Log::Line& line) { logged = line.text; });
    EXPECT_EQ(Des56Bit::Encrypt("text", "äöüäöüäö"), ""); // 8 characters, 16 bytes
    Log::SetSink(former);
    EXPECT_TRUE(logged.starts_with("Encryption error: ")) << logged;
}
