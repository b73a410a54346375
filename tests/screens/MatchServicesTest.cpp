/*
 * Checks what a running match tells keyboard lights, Steam and Discord. Fake clients stand in for
 * the three services and record what they are sent; the fixture starts a match of one person
 * against an AI on the real screen. One test follows the picture on the keys through a battle and
 * back to the board, the other goes through kinds of match and compares the presence texts. The
 * fakes live on the stack of a test, so each is set before the match starts and taken out again at
 * the end.
 */
#include "MatchScreenFixture.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "platform/lighting/GameSenseManager.h"
#include "platform/presence/ServicePresence.h"
#include "platform/services/DiscordSocial.h"
#include "platform/services/SteamSocial.h"
#include <map>

namespace {
using Color = GameSenseClient::Color;

struct Lights : GameSenseClient {
    bool IsAvailable() const override { return true; }
    void SendEvent(std::string_view name, int, std::span<const Color> picture) override
    {
        ++sent[std::string(name)];
        // Events without a picture are only counted, so keys holds the last picture that was sent.
        if (!picture.empty()) keys.assign(picture.begin(), picture.end());
    }
    Color At(int column) const { return keys[std::size_t(column)]; }
    std::map<std::string, int> sent;
    std::vector<Color> keys;
};

struct Steam : SteamSocial {
    bool IsInitialized() const override { return true; }
    // emplace keeps the first value of a key, so a new value is seen only if the presence was
    // cleared before it. The cases below, which share one Steam, rely on that.
    void SetRichPresence(std::string_view key, std::string_view value) override { seen.emplace(key, value); }
    void ClearRichPresence() override { seen.clear(); }
    std::map<std::string, std::string> seen;
};

struct Discord : DiscordSocial {
    bool IsInitialized() const override { return true; }
    void UpdateRichPresence(const DiscordActivity& activity) override { seen = activity; }
    DiscordActivity seen;
};

// What the programs beside the game hear of a match between two.
class MatchServicesTest : public MatchScreenFixture {
protected:
    // Like StartMatch of the base class, but with a colour for each seat, which the pictures on
    // the keys are told apart by. Twelve seconds let the opening of the match pass.
    static void Start()
    {
        Config::SetSetupGameType(eGameSetupType::localSingle);
        GameManager::Seats seats;
        for (int i = 0; i < 2; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
            seats.back()->colorID = i ? "color_blue" : "color_red";
            if (i) seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
        }
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        UIManager::Goto(BaseScreen::eState::game);
        Wait(12);
    }
};
} // namespace

TEST_F(MatchServicesTest, TheKeyboardShowsTheBoardAndItsBattles)
{
    Lights lights;
    // The client has to be in place before Init and the match, as their events are to reach it.
    GameSenseClient::Set(&lights);
    GameSenseManager::Init();
    Start();
    // The battle below runs over 22 columns, so 132 keys are 6 rows of them. At(column) reads the
    // first row.
    ASSERT_EQ(lights.keys.size(), 132u);
    const auto distinct = [&] {
        std::vector<Color> colors;
        for (const Color& key : lights.keys)
            if (std::ranges::find(colors, key) == colors.end()) colors.push_back(key);
        return colors.size();
    };
    EXPECT_EQ(distinct(), 2u); // the land of two
    const std::vector<Color> board = lights.keys;
    const int pictures = lights.sent["GAME_MAP"], turns = lights.sent["ACTIVE_PLAYER"];
    // An update with an unchanged board sends no new picture, but it does tell again whose turn it
    // is.
    GameSenseManager::UpdateStaticGame();
    EXPECT_EQ(lights.sent["GAME_MAP"], pictures); // nothing has changed
    EXPECT_EQ(lights.sent["ACTIVE_PLAYER"], turns + 1);

    GameSenseManager::SetBattleStartAnimation(*GameManager::players[0], *GameManager::players[1]);
    // After 0.6 s the two sides share the row evenly: columns 0 to 10 have one colour and 11 to 21
    // the other.
    Loop::RunFor(0.6);
    const Color left = lights.At(0), right = lights.At(21);
    EXPECT_NE(left, right);
    for (int column = 0; column < 22; ++column) EXPECT_EQ(lights.At(column), column < 11 ? left : right) << column;
    // With false the right side wins and its colour spreads to the left. After 1.15 s it has
    // reached column 2; 0.2 s later the animation is over and the keys show the same board as
    // before.
    GameSenseManager::SetBattleCompleteAnimation(false);
    Loop::RunFor(1.15);
    EXPECT_EQ(lights.At(2), right); // it has nearly all
    Loop::RunFor(0.2);
    EXPECT_EQ(lights.keys, board);
    GameSenseManager::DisableEvents();
    GameSenseManager::DeregisterGame();
    // The client is a local variable, so the pointer to it must go before the test returns, and
    // after the last two calls that may still use it.
    GameSenseClient::Set(nullptr);
}

TEST_F(MatchServicesTest, FriendsSeeWhichMatchIsPlayed)
{
    Steam steam;
    Discord discord;
    ServicePresence presence;
    SteamSocial::Set(&steam), DiscordSocial::Set(&discord), PresenceHost::Set(&presence);
    Platform::Init(*Platform::Profile("steam"));
    Start();
    MatchHost::Session().gameID = "G1";
    // An empty text also matches a key that was never set, since operator[] of the map adds an
    // empty value for it. A localGroup thus has a party on Discord but no group on Steam, and
    // localSingle has neither, though the session has an ID.
    const struct {
        eGameSetupType type;
        bool isRanked, isWatching;
        const char *steam, *group, *size, *discord, *party;
    } cases[] = {
        {eGameSetupType::onlineHost, true, false, "#status_playingGame_online_ranked", "G1", "1", "Ranked", "G1"},
        {eGameSetupType::automatchJoin, false, false, "#status_playingGame_online_unranked", "G1", "1", "Online", "G1"},
        {eGameSetupType::onlineJoin, true, true, "#status_spectatingGame_online", "G1", "1", "Spectating", "G1"},
        {eGameSetupType::friendsJoin, true, false, "#status_playingGame_friends", "G1", "1", "Friends", "G1"},
        {eGameSetupType::friendsJoin, true, true, "#status_spectatingGame_friends", "G1", "", "Spectating", "G1"},
        {eGameSetupType::localGroup, true, false, "#status_playingGame_passAndPlay", "", "1", "Pass & Play", "G1"},
        {eGameSetupType::localSingle, true, true, "#status_playingGame_singlePlayer", "", "", "Single Player", ""},
    };
    for (const auto& one : cases) {
        Config::SetSetupGameType(one.type);
        GameManager::isRanked = one.isRanked;
        // All cases share one match; only the type of setup and these two flags change before the
        // presence is written anew.
        GameManager::game()->devicePlayer()->isSpectator = one.isWatching;
        Screen().UpdateRichPresence();
        EXPECT_EQ(steam.seen["steam_display"], one.steam);
        EXPECT_EQ(steam.seen["steam_player_group"], one.group) << one.steam;
        EXPECT_EQ(steam.seen["steam_player_group_size"], one.size) << one.steam;
        EXPECT_EQ(steam.seen["zorv_mode"], "mode_worldDomination");
        EXPECT_EQ(discord.seen.State, one.discord);
        EXPECT_TRUE(discord.seen.Details.ends_with(" - 1")) << discord.seen.Details;
        EXPECT_EQ(discord.seen.Party.Id, one.party) << one.steam;
        // Watching counts only in a match with others: the last case sets the flag in localSingle
        // and still isn't shown as watching.
        EXPECT_EQ(discord.seen.Type == DiscordActivity::ActivityType::Watching,
                  one.isWatching && one.type != eGameSetupType::localSingle);
    }
    MatchHost::Session().gameID.clear();
    SteamSocial::Set(nullptr), DiscordSocial::Set(nullptr), PresenceHost::Set(nullptr);
}
