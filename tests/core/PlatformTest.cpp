/*
 * Checks what follows from a platform's flags, from the stored settings and from the services that
 * Config names. Platform, CachedPrefs and Config keep their state for the whole process, so the
 * fixtures put the desktop profile back after each test, and SettingsTest empties the preferences
 * before Config::Init reads them. Most tests run a table of rows through static calls and compare
 * short strings; Listener stands in for the telemetry service and notes what would be sent.
 */
#include "core/device/Platform.h"
#include "core/device/Clipboard.h"
#include "core/device/PluginDeviceID.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/CurrentLanguage.h"
#include "core/settings/Settings.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre;
using OSType = Platform::OSType;

namespace {
class PlatformTest : public testing::Test {
protected:
    void TearDown() override { Platform::Init(*Platform::Profile("desktop")); }
    // The services of the build, one letter each.
    static std::string Supported()
    {
        std::string letters;
        auto add = [&](char letter, bool isSupported) { letters += isSupported ? std::string(1, letter) : ""; };
        // The letters are appended in the order of these calls. The expected strings below depend
        // on it, so a new service changes each row that has it, at the place of its call.
        add('M', Platform::IsMobile()), add('A', Platform::SupportsAds()), add('F', Platform::SupportsFirebase());
        add('L', Platform::SupportsLocalNotifications()), add('P', Platform::SupportsPushNotifications());
        add('G', Platform::SupportsGooglePlay()), add('f', Platform::SupportsFacebook());
        add('C', Platform::SupportsGameCenter()), add('i', Platform::SupportsAppleID());
        add('V', Platform::SupportsVibration()), add('S', Platform::SupportsGameSense());
        add('y', Platform::SupportsAppsFlyer());
        return letters;
    }
};

// Registers itself for as long as it lives and takes itself out again, so that Telemetry keeps no
// pointer to a listener that has gone. Events are noted by name without their parameters, crash
// keys as "key=value".
struct Listener : Telemetry {
    std::vector<std::string> heard;
    Listener() { Set(this); }
    ~Listener() override { Set(nullptr); }
    void SendEvent(std::string_view name, const Parameters&) override { heard.emplace_back(name); }
    void SetCrashKey(std::string_view key, std::string_view value) override
    {
        heard.push_back(std::string(key) + "=" + std::string(value));
    }
};

class SettingsTest : public testing::Test {
protected:
    void SetUp() override
    {
        // The order matters: Config::Init takes the remembered kind of match from the preferences,
        // so emptying them afterwards would leave the choice of an earlier test in place.
        CachedPrefs::DeleteAll();
        Config::Init();
    }
    void TearDown() override { Platform::Init(*Platform::Profile("desktop")); }
};
using ConfigTest = SettingsTest;
} // namespace

TEST_F(PlatformTest, ServicesFollowFromTheFlags)
{
    struct {
        const char* profile;
        OSType system;
        const char* services;
    } const rows[] = {
        {"", OSType::Other, "S"},
        {"steam", OSType::Other, "S"},
        {"windows", OSType::Win, "S"},
        {"mac", OSType::Mac, "S"},
        {"android", OSType::Android, "MAFLPGfVy"},
        {"amazon", OSType::Amazon, "MfV"},
        {"ios", OSType::iOS, "MAFLPfCiVy"},
        {"tv", OSType::tvOS, "C"},
        {"facebook", OSType::FacebookWin, "AfS"},
    };
    for (const auto& row : rows) {
        Platform::Init(*Platform::Profile(row.profile));
        EXPECT_EQ(Platform::OS(), row.system) << row.profile;
        EXPECT_EQ(Supported(), row.services) << row.profile;
    }
    // An unknown name gives an empty result, so only known names may be dereferenced as in the
    // loop above.
    EXPECT_FALSE(Platform::Profile("toaster"));

    // The device name is searched regardless of case. Compared with the android row, the
    // Chromebook loses only the A for ads.
    Platform::Init({.isAndroid = true}, "Acme CHROMEBOOK 3");
    EXPECT_EQ(Supported(), "MFLPGfVy");
    // In the editor Android keeps ads, push messages, Facebook, vibration and AppsFlyer, but loses
    // Firebase, local notifications and Google Play.
    Platform::Init({.isAndroid = true, .isEditor = true});
    EXPECT_EQ(Supported(), "MAPfVy");
    // Several flags may be set at once; the Facebook cloud then wins over Amazon and plain
    // Android.
    Platform::Init({.isAndroid = true, .isAmazon = true, .isFacebookCloud = true});
    EXPECT_EQ(Platform::OS(), OSType::FacebookAndroid);
    // Version 12.9 is too old for the Apple ID, which the ios profile in the table has.
    Platform::Init({.isIOS = true, .iOSVersion = Platform::Version{12, 9}});
    EXPECT_FALSE(Platform::SupportsAppleID());
    Platform::Init({});
    EXPECT_EQ(Platform::OS(), OSType::Other);
}

TEST_F(PlatformTest, DeviceIdsAreNeverTheSameTwice)
{
    EXPECT_THAT(PluginDeviceID::HardwareID(), testing::MatchesRegex("8_0_[0-9a-f]{32}"));
    EXPECT_THAT(PluginDeviceID::DeviceID(), testing::MatchesRegex("[0-9a-f]{32}"));
    // DeviceID repeats its answer, while GenerateDeviceID makes a new id for each of the two calls
    // below.
    EXPECT_EQ(PluginDeviceID::DeviceID(), PluginDeviceID::DeviceID());
    EXPECT_NE(PluginDeviceID::GenerateDeviceID(), PluginDeviceID::GenerateDeviceID());
}

TEST_F(PlatformTest, TvsHaveNoClipboard)
{
    Clipboard::SetText("copied");
    EXPECT_EQ(Clipboard::GetText(), "copied");
    Platform::Init(*Platform::Profile("tv"));
    std::vector<std::string> logged;
    // SetSink hands back the sink it replaces. It has to be restored before the test ends, because
    // this one writes to a local vector through a reference.
    auto former = Log::SetSink([&](const Log::Line& line) { logged.push_back(line.text); });
    EXPECT_EQ(Clipboard::GetText(), "");
    Log::SetSink(former);
    EXPECT_THAT(logged, ElementsAre("Clipboard not supported on tvOS"));
}

TEST_F(SettingsTest, ReadTheirDefaultsOnAFreshInstallation)
{
    // Nothing has been written since the fixture emptied the store, so each of these getters
    // answers with its own default.
    EXPECT_EQ(Settings::name(), "Player");
    EXPECT_EQ(Settings::userID(), -1);
    EXPECT_EQ(Settings::adFrequencyGames(), 10);
    EXPECT_EQ(Settings::adInterstitialCooldown(), 60);
    EXPECT_EQ(Settings::gamesRequiredForStrangers(), 3);
    EXPECT_EQ(Settings::gameRequests(), GameRequestSettingType::Off);
    EXPECT_EQ(Settings::friendRequests(), FriendRequestSettingType::Off);
    EXPECT_EQ(Settings::filterMaximumRank(), 5);
    EXPECT_EQ(Settings::PassAndPlayTurnTime(), eTurnTime::Unlimited);
    EXPECT_EQ(Settings::lastAdRewardTime(), DateTime());
    EXPECT_TRUE(Settings::rpcBuffer().empty());
    EXPECT_EQ(Settings::UIScale(), 0.5f);
    EXPECT_TRUE(Settings::canSendSupportCall());
}

TEST_F(SettingsTest, ValuesThatFollowFromOthers)
{
    // The address is given back in capitals, whatever case it was set in.
    Settings::SetIp("fe80::1a");
    EXPECT_EQ(Settings::ip(), "FE80::1A");
    // The scale is limited to 1, so 1.4 comes back as 1.
    Settings::SetUIScale(1.4f);
    EXPECT_EQ(Settings::UIScale(), 1);
    // An online turn can't be unlimited: the setting falls back to 120 seconds, although pass and
    // play has Unlimited as its default.
    Settings::SetOnlineTurnTime(eTurnTime::Unlimited);
    EXPECT_EQ(Settings::OnlineTurnTime(), eTurnTime::Seconds120);
    // Both spellings are stored with different numbers, so that the 6 proves which of the two keys
    // is read.
    CachedPrefs::Set("settingsScrollingTipCounter", 5);
    CachedPrefs::Set("setingsScrollingTipCounter", 6); // spelt so in all stores
    EXPECT_EQ(Settings::settingsScrollingTipCounter(), 6);

    EXPECT_TRUE(Settings::PhaseIndicator());
    // CachedPrefs keeps the first default it was asked with, here the true from the line above.
    // The cache has to be emptied before another default can show.
    CachedPrefs::DeleteAll();
    // PhaseIndicator was never set itself: without a stored value it follows ConfirmEndPhase.
    Settings::SetConfirmEndPhase(false);
    EXPECT_FALSE(Settings::PhaseIndicator());

    std::string id = Settings::deviceID();
    // A stored id goes before the one that the device gives. ResetDeviceID then returns to the
    // first id, and new game ids begin with it.
    CachedPrefs::Set("deviceID", "from an earlier run");
    EXPECT_EQ(Settings::deviceID(), "from an earlier run");
    EXPECT_EQ(Settings::ResetDeviceID(), id);
    EXPECT_THAT(Settings::GenerateGameID(), testing::MatchesRegex(id + "_[a-z0-9]{11}"));

    Listener telemetry;
    // Three calls make one event: the second changes nothing, and turning the advisor on isn't
    // reported.
    for (bool isOn : {false, false, true}) Settings::SetAIAdvisor(isOn);
    EXPECT_THAT(telemetry.heard, ElementsAre("AIAdvisorDisabled"));
}

TEST_F(SettingsTest, ResetForgets)
{
    Settings::SetLanguage(eLanguage::tr);
    Settings::SetGameMode(eGameMode::Speedy);
    Settings::SetFriendsTurnTime(eTurnTime::Minutes3);
    // Init carries the stored language over into currentLanguage, the global that the rest of the
    // program reads.
    Settings::Init();
    EXPECT_EQ(currentLanguage, eLanguage::tr);
    // Resetting the progress puts the game mode back but leaves the turn time for friends as the
    // player chose it.
    Settings::ResetUserProgress();
    EXPECT_EQ(Settings::GameMode(), eGameMode::WorldDomination);
    EXPECT_EQ(Settings::FriendsTurnTime(), eTurnTime::Minutes3);
    // The full reset removes the entry from Preferences as well, instead of storing the default
    // there.
    Settings::Reset();
    EXPECT_EQ(currentLanguage, eLanguage::en);
    EXPECT_FALSE(Preferences::Has("language"));
}

TEST_F(ConfigTest, TheKindOfMatchIsRemembered)
{
    EXPECT_EQ(Config::setupGameType(), eGameSetupType::localSingle);
    // The letters stand for friends, online, host, join and local, in the order in which the loop
    // below appends them. Matches with friends count as online too, hence "foh"; automatches have
    // the same letters as plain online ones.
    struct {
        eGameSetupType type;
        const char* kinds;
    } const rows[] = {
        {eGameSetupType::onlineHost, "oh"},    {eGameSetupType::onlineJoin, "oj"},
        {eGameSetupType::friendsHost, "foh"},  {eGameSetupType::friendsJoin, "foj"},
        {eGameSetupType::localSingle, "l"},    {eGameSetupType::localGroup, "l"},
        {eGameSetupType::localScenario, "l"},  {eGameSetupType::automatchHost, "oh"},
        {eGameSetupType::automatchJoin, "oj"},
    };
    for (const auto& row : rows) {
        Config::SetSetupGameType(row.type);
        std::string kinds = Config::SetupIsFriends() ? "f" : "";
        if (Config::SetupIsOnline()) kinds += "o";
        if (Config::SetupIsHost()) kinds += "h";
        if (Config::SetupIsJoin()) kinds += "j";
        if (Config::SetupIsLocal()) kinds += "l";
        EXPECT_EQ(kinds, row.kinds) << int(row.type);
    }
    // Init reads the stored kind again, which is the one of the last row. A row added at the end
    // of the table changes the expectation below.
    Config::Init();
    EXPECT_EQ(Config::setupGameType(), eGameSetupType::automatchJoin);

    // The android profile has Firebase, which the windows and mac rows of the platform table lack.
    // There the kind of match also goes to Telemetry, as a crash key with the name of the enum
    // value.
    Platform::Init(*Platform::Profile("android"));
    Listener telemetry;
    Config::SetSetupGameType(eGameSetupType::localGroup);
    EXPECT_THAT(telemetry.heard, ElementsAre("gameSetupType=localGroup"));
}

TEST_F(ConfigTest, RulesOfMatches)
{
    // From index 5 on the bonus grows by 5 a step: index 6 gives 15 + 5 = 20, and index 511 gives
    // 15 + 506 x 5 = 2545.
    for (auto [index, bonus] : {std::pair(0, 4), {4, 12}, {5, 15}, {6, 20}, {511, 2545}})
        EXPECT_EQ(Config::GetCardProgressiveSequence()[std::size_t(index)], bonus);
    // No bonus is paid here, although the sequence itself starts with 4.
    EXPECT_EQ(Config::GetProgressiveCardBonus(0, false), 0);

    // ZombieApocalypse online needs a third player besides the two humans, and one human alone is
    // not enough online even among six. A local match counts players only, so two without a human
    // will do. The last three rows are refused with a full table, among them a value outside the
    // enum.
    struct {
        eGameSetupType type;
        eGameMode mode;
        int players, humans;
        bool isEnough;
    } const rows[] = {
        {eGameSetupType::onlineHost, eGameMode::ZombieApocalypse, 2, 2, false},
        {eGameSetupType::onlineHost, eGameMode::ZombieApocalypse, 3, 2, true},
        {eGameSetupType::onlineHost, eGameMode::Speedy, 6, 1, false},
        {eGameSetupType::localSingle, eGameMode::Speedy, 2, 0, true},
        {eGameSetupType::localSingle, eGameMode::Speedy, 1, 1, false},
        {eGameSetupType::localScenario, eGameMode::Speedy, 6, 6, false},
        {eGameSetupType::friendsJoin, eGameMode::Speedy, 6, 6, false},
        {eGameSetupType(9), eGameMode::Speedy, 6, 6, false},
    };
    for (const auto& row : rows)
        EXPECT_EQ(Config::GetHasEnoughPlayers(row.type, row.mode, row.players, row.humans), row.isEnough)
            << int(row.type);
    // One entry for each count from 2 to 7. The minimum climbs from 2 to 4 at six humans, and 7
    // falls back to 2.
    std::vector<int> minimum;
    for (int humans = 2; humans <= 7; ++humans) minimum.push_back(Config::GetMininumHumanCount(humans));
    EXPECT_THAT(minimum, ElementsAre(2, 3, 3, 3, 4, 2));
    EXPECT_TRUE(Config::IsPlayerSlotLocked(eGameSetupType::localGroup, 1));
    EXPECT_FALSE(Config::IsPlayerSlotLocked(eGameSetupType::localGroup, 2));
    EXPECT_FALSE(Config::IsPlayerSlotLocked(eGameSetupType::localSingle, 0));
}

TEST_F(ConfigTest, TheCommandLineNamesAServer)
{
    const std::string key(64, 'a');
    // The word "none" clears the address. Plain http is used only for the loopback address without
    // a key; with a key, or for another host, the URL starts with https. The time server is host
    // and port alone, and the key never shows up in the URL.
    const struct {
        std::string server, url, time, key;
    } rows[] = {
        {"none", "", "", ""},
        {"127.0.0.1:81", "http://127.0.0.1:81/call/", "127.0.0.1:81", ""},
        {"127.0.0.1:81/" + key, "https://127.0.0.1:81/call/", "127.0.0.1:81", key},
        {"play.example:8380", "https://play.example:8380/call/", "play.example:8380", ""},
    };
    for (const auto& row : rows) {
        Config::SetServer(row.server);
        EXPECT_EQ(Config::ServerUrl(), row.url);
        EXPECT_EQ(Config::timeServer(), row.time);
        EXPECT_EQ(Config::serverKey(), row.key);
    }
    // Host and port are both required, blanks are refused, and a key has to have the right length:
    // "key" fails where 64 characters pass.
    for (const char* server : {"", "play.example", "play.example:", ":8380", "play.example:8380/key", "a b:1"})
        EXPECT_THROW(Config::SetServer(server), std::invalid_argument) << server;
}

TEST_F(ConfigTest, APlayersFileReplacesSingleServices)
{
    const std::string key = Config::cipherKey();
    EXPECT_TRUE(Config::ServerUrl().ends_with("/call/"));
    EXPECT_EQ(key.size(), 32u);
    EXPECT_EQ(Config::GetPhotonID(), Config::livePhotonAppID());
    for (const std::string& page :
         {Config::GetZorvURL(), Config::GetTermsOfUseURL(), Config::GetGameInviteURL("1", "k")})
        EXPECT_EQ(page, ""); // there is no site

    // The process id keeps test runs that happen at the same time from writing to the same file.
    std::string path = testing::TempDir() + "services" + std::to_string(getpid()) + ".json";
    std::ofstream(path)
        << R"({"ServerUrl":"https://play.example/call/","cipherKey":"short","ZorvUrl":"https://zorv.example"})";
    EXPECT_TRUE(Config::ReadServices(path));
    std::filesystem::remove(path);
    EXPECT_EQ(Config::ServerUrl(), "https://play.example/call/");
    // The file's key is too short and is passed over, while the other entries of the same file
    // still take effect.
    EXPECT_EQ(Config::cipherKey(), key);
    // The language of the settings becomes part of the link.
    Settings::SetLanguage(eLanguage::de);
    EXPECT_EQ(Config::GetGameInviteURL("12", "k"), "https://zorv.example/de/invite/12/k");

    // The file is gone by now. Reading it fails with a result of false instead of an exception,
    // and the silent sink keeps the message out of the test output.
    auto former = Log::SetSink([](const Log::Line&) {});
    EXPECT_FALSE(Config::ReadServices(path));
    Log::SetSink(former);
}
