/*
 * Keeps one process-wide record of service addresses and keys plus the remembered kind of match,
 * and derives links, checks and card bonuses from them. The record starts from JSON built into the
 * program; ReadServices lays a file over it and SetServer then replaces the server's part, so
 * whichever runs later wins. Init undoes both. The kind of match is fetched from Settings when
 * first asked for and then answered from memory, and the Setup questions all go through that one
 * value.
 */
#include "core/settings/Config.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/Settings.h"
#include "engine/base/Crypto.h"
#include "engine/base/JsonRecord.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/base/WebAddress.h"
#include <algorithm>
#include <cctype>
#include <fmt/format.h>
#include <optional>
#include <stdexcept>

namespace {
// The included file must consist of string literals, because its text becomes the initializer
// here.
constexpr std::string_view builtInServices =
#include "services.inc"
    ;

// All members are texts, and an empty one means that the service is absent.
struct Services {
    std::string ServerUrl, serverKey;
    std::string ZorvUrl, facebookUrl, discordUrl, fairPlayUrl, lostPasswordUrl, kidSafeUrl;
    std::string qelUrl, qelTeamUrl, qelTwitterUrl, qelSupportUrl, qelReportBug;
    std::string livePhotonAppID, stagingPhotonAppID, devPhotonAppID, ironSourceAppKey;
    std::string appsFlyerDevKey, appsFlyerAppID, facebookAppID, facebookClientToken;
    std::string timeServer, cipherKey;

    // Pairs each JSON name with its member for JsonRecord. A new member must be listed here as
    // well, or it is never filled from the built-in text or from a file.
    void Fields(auto& field)
    {
        field("ServerUrl", ServerUrl), field("serverKey", serverKey);
        field("ZorvUrl", ZorvUrl), field("facebookUrl", facebookUrl), field("discordUrl", discordUrl);
        field("fairPlayUrl", fairPlayUrl), field("lostPasswordUrl", lostPasswordUrl), field("kidSafeUrl", kidSafeUrl);
        field("qelUrl", qelUrl), field("qelTeamUrl", qelTeamUrl), field("qelTwitterUrl", qelTwitterUrl);
        field("qelSupportUrl", qelSupportUrl), field("qelReportBug", qelReportBug);
        field("livePhotonAppID", livePhotonAppID), field("stagingPhotonAppID", stagingPhotonAppID);
        field("devPhotonAppID", devPhotonAppID), field("ironSourceAppKey", ironSourceAppKey);
        field("appsFlyerDevKey", appsFlyerDevKey), field("appsFlyerAppID", appsFlyerAppID);
        field("facebookAppID", facebookAppID), field("facebookClientToken", facebookClientToken);
        field("timeServer", timeServer), field("cipherKey", cipherKey);
    }
};

Services& TheServices()
{
    // Built at the first call, so it doesn't depend on the order in which static objects start.
    // The dereference requires the built-in text to be a readable record.
    static Services services = *JsonRecord::From<Services>(Json::Read(builtInServices));
    return services;
}

// Joins without adding a slash, so the page has to begin with one. Without a site the result is
// empty rather than a bare path, which lets callers recognize that there is no link.
std::string PageOfSite(const std::string& page)
{
    return TheServices().ZorvUrl.empty() ? "" : TheServices().ZorvUrl + page;
}

// Empty until the first question after start or Init; setupGameType fills it from Settings.
std::optional<eGameSetupType> lastSetupGameType;

bool IsOneOf(eGameSetupType type, std::initializer_list<eGameSetupType> types)
{
    return std::ranges::find(types, type) != types.end();
}

// Matches between people.
bool IsForSeveral(eGameSetupType type)
{
    return IsOneOf(type, {eGameSetupType::onlineHost, eGameSetupType::friendsHost, eGameSetupType::localGroup,
                          eGameSetupType::automatchHost});
}
} // namespace

// Assigns into the existing record, so references handed out earlier stay valid but show the
// built-in texts again. What ReadServices and SetServer changed is lost and must be applied anew.
void Config::Init()
{
    lastSetupGameType.reset();
    TheServices() = *JsonRecord::From<Services>(Json::Read(builtInServices));
}

Config::eGameSetupType Config::setupGameType()
{
    if (!lastSetupGameType) lastSetupGameType = Settings::setupGameType();
    return *lastSetupGameType;
}

// Writes both the stored setting and the copy in memory; with only the first, setupGameType would
// go on answering the old kind.
void Config::SetSetupGameType(eGameSetupType value)
{
    Settings::SetSetupGameType(value);
    lastSetupGameType = value;
    if (Platform::SupportsFirebase()) Telemetry::Get().SetCrashKey("gameSetupType", EnumUtil::ToString(value));
}

bool Config::SetupIsFriends()
{
    return IsOneOf(setupGameType(), {eGameSetupType::friendsHost, eGameSetupType::friendsJoin});
}

// Matches among friends count as online too, while localGroup doesn't, although several people
// play in it.
bool Config::SetupIsOnline()
{
    return SetupIsHost() || SetupIsJoin();
}

bool Config::SetupIsJoin()
{
    return IsOneOf(setupGameType(),
                   {eGameSetupType::onlineJoin, eGameSetupType::friendsJoin, eGameSetupType::automatchJoin});
}

bool Config::SetupIsHost()
{
    return IsOneOf(setupGameType(),
                   {eGameSetupType::onlineHost, eGameSetupType::friendsHost, eGameSetupType::automatchHost});
}

bool Config::SetupIsLocal()
{
    return IsOneOf(setupGameType(),
                   {eGameSetupType::localSingle, eGameSetupType::localGroup, eGameSetupType::localScenario});
}

bool Config::FeatureMaxTroops()
{
    return Platform::isDevelopment();
}

bool Config::FeaturePortals()
{
    return Platform::isDevelopment();
}

// Lays the file's values over the current record. A file that is missing, isn't JSON or isn't an
// object at its top leaves the record untouched and gives false.
bool Config::ReadServices(const std::string& path)
{
    auto json = Json::TryRead(SafeFile::Read(path).value_or(""));
    if (!json || !json->IsObject()) {
        Log::Error("The services can't be read from " + path);
        return false;
    }
    // Has to be a copy: cipherKey returns a reference into the record that the next line
    // overwrites.
    std::string formerKey = cipherKey();
    JsonRecord::Read(*json, TheServices());
    // Des56Bit needs eight bytes of key, so a shorter one from the file is dropped and the former
    // key stays in force.
    if (cipherKey().size() < 8) TheServices().cipherKey = formerKey;
    return true;
}

// Everything is checked before the first assignment, so a refused address leaves the record as it
// was. For "none" both parts stay empty, which clears address, key and time server together.
void Config::SetServer(const std::string& address)
{
    std::string place, key;
    if (address != "none") {
        // Without a slash find gives npos, and the limit makes the whole text the place. For
        // "host:80" slash becomes 7, and the same limit two lines below keeps substr at 7, within
        // the text, so the key is empty instead of an exception.
        const std::size_t slash = std::min(address.find('/'), address.size());
        place = address.substr(0, slash);
        key = address.substr(std::min(slash + 1, address.size()));
        const bool hasPort = place.find_last_of(':') + 1 < place.size() && std::isdigit(place.back());
        // A key is optional, but when given it must be 64 hex digits, which make 32 bytes. Text
        // that isn't hex counts as zero bytes and fails.
        const bool isKey = key.empty() || Crypto::FromHex(key).value_or("").size() == 32;
        if (!WebAddress("http://" + place).isWeb || !hasPort || !isKey)
            throw std::invalid_argument(
                "--server needs the HOST:PORT/KEY that a server printed, or none; it can't be " + address);
    }
    // Unencrypted calls are used only for a server on this machine that gave no key; with a key
    // even a local one is called by https.
    const bool isPlain = key.empty() && WebAddress("http://" + place).IsOnThisMachine();
    TheServices().ServerUrl = place.empty() ? "" : (isPlain ? "http://" : "https://") + place + "/call/";
    TheServices().serverKey = key;
    TheServices().timeServer = place;
}

// This and the plain getters below return references into the live record. ReadServices, SetServer
// and Init change the text behind them, so copy a value that must outlast such a call.
const std::string& Config::ServerUrl()
{
    return TheServices().ServerUrl;
}

const std::string& Config::serverKey()
{
    return TheServices().serverKey;
}

const std::string& Config::ZorvUrl()
{
    return TheServices().ZorvUrl;
}

const std::string& Config::facebookUrl()
{
    return TheServices().facebookUrl;
}

const std::string& Config::discordUrl()
{
    return TheServices().discordUrl;
}

const std::string& Config::fairPlayUrl()
{
    return TheServices().fairPlayUrl;
}

const std::string& Config::lostPasswordUrl()
{
    return TheServices().lostPasswordUrl;
}

const std::string& Config::kidSafeUrl()
{
    return TheServices().kidSafeUrl;
}

const std::string& Config::qelUrl()
{
    return TheServices().qelUrl;
}

const std::string& Config::qelTeamUrl()
{
    return TheServices().qelTeamUrl;
}

const std::string& Config::qelTwitterUrl()
{
    return TheServices().qelTwitterUrl;
}

const std::string& Config::qelSupportUrl()
{
    return TheServices().qelSupportUrl;
}

const std::string& Config::qelReportBug()
{
    return TheServices().qelReportBug;
}

const std::string& Config::livePhotonAppID()
{
    return TheServices().livePhotonAppID;
}

const std::string& Config::stagingPhotonAppID()
{
    return TheServices().stagingPhotonAppID;
}

const std::string& Config::devPhotonAppID()
{
    return TheServices().devPhotonAppID;
}

const std::string& Config::appsFlyerDevKey()
{
    return TheServices().appsFlyerDevKey;
}

const std::string& Config::appsFlyerAppID()
{
    return TheServices().appsFlyerAppID;
}

const std::string& Config::facebookAppID()
{
    return TheServices().facebookAppID;
}

const std::string& Config::facebookClientToken()
{
    return TheServices().facebookClientToken;
}

const std::string& Config::ironSourceAppKey()
{
    return TheServices().ironSourceAppKey;
}

const std::string& Config::timeServer()
{
    return TheServices().timeServer;
}

const std::string& Config::cipherKey()
{
    return TheServices().cipherKey;
}

// Candidate builds share the live ID and custom backends the development one. Without a backend
// the result is empty.
std::string Config::GetPhotonID()
{
    switch (Platform::backend()) {
    case Platform::Backend::Live:
    case Platform::Backend::Candidate:
        return livePhotonAppID();
    case Platform::Backend::Staging:
        return stagingPhotonAppID();
    case Platform::Backend::Development:
    case Platform::Backend::Custom:
        return devPhotonAppID();
    case Platform::Backend::None:
        break;
    }
    return {};
}

std::string Config::GetZorvURL()
{
    return PageOfSite("/" + EnumUtil::ToString(Settings::Language()));
}

std::string Config::GetFriendInviteURL(std::string_view playerID)
{
    return PageOfSite(fmt::format("/{}/invite/{}", EnumUtil::ToString(Settings::Language()), playerID));
}

std::string Config::GetGameInviteURL(std::string_view playerID, std::string_view gameShareKey)
{
    // Tested before the share key is added; otherwise a missing site would yield a slash and the
    // key instead of an empty text.
    const std::string invitation = GetFriendInviteURL(playerID);
    return invitation.empty() ? "" : fmt::format("{}/{}", invitation, gameShareKey);
}

std::string Config::GetPrivacyPolicyURL()
{
    return PageOfSite("/privacy");
}

std::string Config::GetHowToPlayURL()
{
    return PageOfSite("/howtoplay");
}

std::string Config::GetFAQURL()
{
    return PageOfSite("/faq");
}

std::string Config::GetTermsOfUseURL()
{
    return PageOfSite("/terms");
}

std::string Config::GetRulesURL()
{
    return PageOfSite("/rules");
}

// The flag adds one, for callers that count the sets already traded in from zero: 0 with it gives
// set 1 and 4 units, 0 without it gives none. Sets 1 to 5 follow 2n + 2, set 6 breaks the row with
// 15, and from set 7 on 5n - 15 continues with 20.
int Config::GetProgressiveCardBonus(int setsTurnedIn, bool firstIndexCantBeZero)
{
    int sets = setsTurnedIn + firstIndexCantBeZero;
    if (sets < 1) return 0;
    if (sets <= 5) return 2 * sets + 2;
    return sets == 6 ? 15 : 5 * sets - 15;
}

// The index is the number of sets already traded in: entry 0 holds 4, entry 5 holds 15 and entry 6
// holds 20. The table is computed once, at the first call.
const std::array<int, Config::Progressive_Sequence_Array_Limit>& Config::GetCardProgressiveSequence()
{
    static const auto sequence = [] {
        std::array<int, Progressive_Sequence_Array_Limit> bonuses;
        for (int i = 0; i < Progressive_Sequence_Array_Limit; ++i) bonuses[i] = GetProgressiveCardBonus(i, true);
        return bonuses;
    }();
    return sequence;
}

bool Config::GetHasEnoughPlayers(eGameSetupType gameType, eGameMode gameMode, int playerCount, int humanPlayerCount)
{
    // A single-player match needs no count of people, a match between people at least two. Other
    // kinds, such as joining or a scenario, are refused whatever the counts.
    if (gameType != eGameSetupType::localSingle && !(IsForSeveral(gameType) && humanPlayerCount > 1)) return false;
    // Counts all players: zombie matches need three, other modes two.
    return playerCount > (gameMode == eGameMode::ZombieApocalypse ? 2 : 1);
}

// Gives 3 for three to five people and 4 for six; any other number, even one below two, gives 2.
int Config::GetMininumHumanCount(int humanCount)
{
    if (humanCount == 6) return 4;
    return humanCount >= 3 && humanCount <= 5 ? 3 : 2;
}

// Locks the first two seats in matches between people, the same kinds for which
// GetHasEnoughPlayers demands two humans.
bool Config::IsPlayerSlotLocked(eGameSetupType gameType, int index)
{
    return index < 2 && IsForSeveral(gameType);
}
