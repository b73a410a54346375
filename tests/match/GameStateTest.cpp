/*
 * Tests that a match written as text comes back the same, and how texts that are partial, foreign
 * or damaged are received. The usual path is to build a match, take its text from GameState,
 * change one key with With, feed it back through Validate or one of the setters, and compare the
 * seats, the board and the control. Validate refuses a bad text as a whole, while the setters pass
 * over much that does not fit. Match and board are global, so each call works on what the previous
 * one left behind.
 */
#include "MatchFixture.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchLobby.h"
#include "match/host/MatchSession.h"
#include "match/players/PlayerSelectInfo.h"

using enum eGameStateVariable;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;

class GameStateTest : public MatchFixture {
protected:
    // Three seats with a past, in a mode that uses most of the format.
    void StartRichMatch(eGameMode mode = eGameMode::CapitalConquest)
    {
        // The rules are set first because StartMatch initializes the mode and the control.
        GameManager::gameMode = mode;
        GameManager::isBlockers = true;
        GameManager::portals = ePortals::On;
        GameManager::isFixedCardValues = false;
        StartMatch({"P", "Ann", "Bob"});
        // Blockers come before DealLand, which passes over them, so 5 and 17 stay without an
        // owner.
        for (int i : {5, 17}) Land(i).SetBlocker(true);
        for (int i : {3, 30}) Land(i).SetPortal(true);
        DealLand();
        for (int i = 0; i < 3; ++i) {
            Player& seat = Seat(i);
            // Ids from 5,000,000,001 on do not fit into 32 bits, which would show if one were
            // narrowed on the way.
            seat.userId = i ? 5'000'000'000 + i : 0;
            seat.SetUnits(i * 4);
            seat.avatarID = "AVATAR " + std::to_string(i);
            seat.colorID = i ? "color_blue" : "color_red";
            seat.diceID = "dice";
            seat.frameID = "frame";
            seat.troopID = "troop";
            seat.country = "DE";
            seat.statsDice = {i, 1, 2, 3, 4, 5};
            seat.statsCardsTraded = 3 * i;
            seat.statsTimePlayed = float(100 * i);
            seat.SetOriginalCapital(&Land(i));
            Land(i).SetIsCapital(true);
            // Seat i draws i + 1 cards, so the three hands differ in length: 1, 2 and 3.
            for (int drawn = 0; drawn <= i; ++drawn) seat.cards.push_back(*Deck().Draw());
            Deck().SetArray(Deck().Array());
        }
        Seat(1).countriesConquered = {&Land(1), &Land(4)};
        Seat(2).attackedBy = {&Seat(1), &Seat(0)};
        GameManager::game()->AddPlayerLost(Seat(2));
        GameManager::currentRound = 7;
        GameManager::game()->SetMode(GameControl::eMode::fortify);
        // The seats have traded 0 + 3 + 6 = 9 cards, which is three sets. With rising card values
        // the bonus is worked out from that count when a text is applied, so a number other than
        // 10 would not survive the round trip.
        GameManager::game()->cards().SetCardBonus(10);
    }

    static Cards& Deck() { return GameManager::game()->cards().CardsPool(); }
    // The value goes in as it is, without replacing separators, so a test can pass several values
    // with λ or even slip in another variable with Σ.
    static std::string Key(eGameStateVariable key, std::string_view value)
    {
        return GameState::GetVariable(key) + "ϟ" + std::string(value);
    }
    // The text with another value for a key.
    static std::string With(std::string text, eGameStateVariable key, std::string_view value)
    {
        // The ϟ belongs to the search, so a bracketed number inside a value is not mistaken for
        // the key. The key must be in the text: otherwise find returns npos and replace throws
        // std::out_of_range.
        std::size_t start = text.find(GameState::GetVariable(key) + "ϟ");
        // The last variable has no Σ after it; the npos is then cut down to the end of the text.
        std::size_t end = std::min(text.find("Σ", start), text.size());
        return text.replace(start, end - start, Key(key, value));
    }
};

TEST_F(GameStateTest, AWholeMatchComesBackAsItWas)
{
    for (eGameMode mode : {eGameMode::WorldDomination, eGameMode::ZombieApocalypse, eGameMode::CapitalConquest}) {
        SCOPED_TRACE(EnumUtil::ToString(mode));
        StartRichMatch(mode);
        std::string text = GameState::complete();
        // Validate does more than check: it also applies a text that it accepts. The text taken
        // afterwards therefore describes the restored match.
        ASSERT_TRUE(GameState::Validate(text));
        EXPECT_EQ(GameState::complete(), text) << "applied to itself";

        // Starting both managers anew removes the old board and seats, so what is found below must
        // come from the text.
        MapManager::Init();
        GameManager::Init();
        ASSERT_TRUE(GameState::Validate(text));
        EXPECT_EQ(GameState::complete(), text) << "in a new run";
        EXPECT_EQ(Links(3).back(), 30);
        EXPECT_EQ(Seat(1).ai()->GetPersona(), AI::Persona::defensive);
        EXPECT_EQ(Seat(1).userId, 5'000'000'001);
        EXPECT_EQ(GameManager::game()->player(), &Seat(0));
        EXPECT_EQ(GameManager::game()->mode(), GameControl::eMode::fortify);
        // StartMatch loads a board only if there is none, so without this the next mode would go
        // on with the portals and blockers of this one.
        MapManager::Unload();
    }
    EXPECT_THAT(log, Each(HasSubstr("Unexpected progressive card bonus"))) << "which comes last, with the selection";
}

TEST_F(GameStateTest, AnOnlineMatchCarriesWhatPlayersThinkOfEachOther)
{
    Config::SetSetupGameType(eGameSetupType::onlineHost);
    StartRichMatch();
    Seat(0).GetSocialInfo(&Seat(1))->allianceState = AllianceState::Sent;
    Seat(1).GetSocialInfo(&Seat(0))->allianceRejectCount = 2;
    Seat(1).GetSocialInfo(&Seat(2))->isIgnoring = true;
    Seat(2).GetSocialInfo(&Seat(0))->hasReported = true;
    std::string text = GameState::players();
    // An entry names the seat, the other seat and, where needed, a value. 0|1|1 is the alliance of
    // seat 0 towards seat 1 in the state Sent, and 1|0|2 the two refusals that seat 1 counts
    // against seat 0. Flags need no value: 1|2 says that seat 1 ignores seat 2.
    for (const char* part : {"[400]ϟ1|2", "[401]ϟ2|0", "[402]ϟ0|1|1", "[403]ϟ1|0|2", "[15]ϟ0λ0λ0"})
        EXPECT_THAT(text, HasSubstr(part));

    *Seat(1).GetSocialInfo(&Seat(2)) = {};
    // One entry was wiped above and a foreign one is added here, so SetPlayers has to restore the
    // first and clear the second to arrive at the same text.
    Seat(0).GetSocialInfo(&Seat(2))->isIgnoring = true;
    GameState::SetPlayers(text);
    EXPECT_EQ(GameState::players(), text);
    // The test never sets these opposite sides itself; they follow from seat 1 ignoring seat 2 and
    // from seat 2 having reported seat 0.
    EXPECT_TRUE(Seat(2).GetSocialInfo(&Seat(1))->isIgnoredBy);
    EXPECT_TRUE(Seat(0).GetSocialInfo(&Seat(2))->hasBeenReportedBy);

    // Only the last entry fits. 9 is no state, 1|1 names the same seat twice, there is no seat 7,
    // 1|2 lacks its value and x is no number. None of them makes the call fail, and seat 0 drops
    // from Sent to None.
    GameState::SetPlayers(With(text, players_social_allianceState, "0|1|9λ1|1|3λ0|7|3λ1|2λx|1|2λ2|0|3"));
    EXPECT_EQ(Seat(0).GetSocialInfo(&Seat(1))->allianceState, AllianceState::None);
    EXPECT_EQ(Seat(2).GetSocialInfo(&Seat(0))->allianceState, AllianceState::Active);
}

TEST_F(GameStateTest, KnownPlayersKeepTheirSeatObjects)
{
    StartRichMatch();
    Player *p = &Seat(0), *ann = &Seat(1), *bob = &Seat(2);
    const AI* ai = ann->ai();
    // Returns a copy of the seat list, so a result can still be compared after the next call has
    // rearranged the seats.
    auto seats = [&](std::string_view names, std::string_view ids, std::string_view colors) {
        GameState::SetPlayers(Key(players_names, names) + "Σ" + Key(players_ids, ids) + "Σ" + Key(players_units, "") +
                              "Σ" + Key(players_colorID, colors));
        return GameManager::players;
    };
    // Bob and Ann change places and their objects move along, Ann's with the AI it had. The empty
    // value for units takes her from 4 to 0.
    EXPECT_THAT(seats("PλBobλAnn", "0λ5000000002λ5000000001", "color_redλcolor_greenλcolor_blue"),
                ElementsAre(p, bob, ann));
    EXPECT_EQ(ann->ai(), ai);
    EXPECT_EQ(ann->Units(), 0);

    // Neither the id 9 nor the name New is known, but Bob has worn green since the call above and
    // is found by it. The second P would lead to the first seat again, which is already taken, so
    // a new player is made.
    auto now = seats("PλNewλP", "0λ9λ0", "color_whiteλcolor_greenλcolor_pink");
    EXPECT_EQ(now[0], p);
    EXPECT_EQ(now[1], bob) << "by the colour";
    EXPECT_EQ(bob->Name(), "Bob");
    EXPECT_NE(now[2], p) << "nobody sits on two seats";
    EXPECT_THAT(log, Contains(HasSubstr("Player already matched. Creating new player... | Player: ")));
    EXPECT_TRUE(Land(1).IsUnclaimed()) << "Ann is gone";

    // Nobody matches by id, name or colour. The new player has defaults for frame and dice, which
    // the text does not mention.
    now = seats("Eva", "12", "color_orange");
    EXPECT_EQ(now.size(), 1);
    EXPECT_EQ(now[0]->userId, 12);
    EXPECT_EQ(now[0]->frameID, "frame_classic");
    EXPECT_EQ(now[0]->diceID, "dice_classicDefault_base_red");
}

// The names of AI players are drawn, at times the same one twice.
TEST_F(GameStateTest, NamesakesKeepTheirSeats)
{
    StartMatch({"P", "Ann", "Ann"});
    DealLand();
    // The two Anns have the same name and the same AI settings; the colours given here set them
    // apart.
    for (int i = 0; const char* color : {"color_red", "color_blue", "color_green"}) Seat(i++).colorID = color;
    const auto seats = GameManager::players;
    const std::string text = GameState::players();
    GameState::SetPlayers(text, GameState::Company::Keep);
    EXPECT_EQ(GameManager::players, seats);
    EXPECT_EQ(GameState::players(), text);
}

TEST_F(GameStateTest, OffensiveNamesShowAsTheColourOfTheText)
{
    struct Account : MatchAccount {
        bool IsOffensiveName(std::string_view name) const override { return name == "rude"; }
    } account;
    MatchHost::Set(&account);
    GameData::FindReferences();
    StartMatch({"P", "Ann"});
    // The colour stands behind the names in the text, yet the name shown must already use the new
    // one. Name itself keeps what the text says.
    GameState::SetPlayers("[3]ϟPλrudeΣ[9]ϟ0λ0Σ[17]ϟ1λ2Σ[361]ϟcolor_redλcolor_green");
    EXPECT_EQ(Seat(1).Name(), "rude");
    EXPECT_EQ(Seat(1).DisplayName(), "Green");
}

TEST_F(GameStateTest, AnAIPlayerIsReplacedOnlyWhenItChanged)
{
    StartRichMatch();
    std::string text = GameState::players();
    const AI *ann = Seat(1).ai(), *bob = Seat(2).ai();
    // Behind the type come persona and difficulty, as numbers or as names. For seat 1 they repeat
    // what it has, so its AI object stays. The bare 1 of seat 0 is filled up with continental and
    // medium.
    GameState::SetPlayers(With(text, players_bot, "1λ1,2,2,0λ1,Aggressive,expert"));
    EXPECT_EQ(Seat(0).ai()->GetPersona(), AI::Persona::continental);
    EXPECT_EQ(Seat(0).ai()->GetDifficulty(), AI::Difficulty::medium);
    EXPECT_EQ(Seat(1).ai(), ann);
    EXPECT_NE(Seat(2).ai(), bob);
    EXPECT_EQ(Seat(2).ai()->GetPersona(), AI::Persona::aggressive);
    // The first seat has no AI in the original text, so the one it was just given must go again.
    GameState::SetPlayers(text);
    EXPECT_FALSE(Seat(0).isAi());
}

TEST_F(GameStateTest, ToleratesWhatDoesNotFit)
{
    StartRichMatch();
    for (Player* player : GameManager::players) player->userId = 0;
    std::string text = GameState::players();

    // Three owners cannot be spread over 42 territories, so the list is logged and ignored as a
    // whole instead of being applied to the first three.
    GameState::SetPlayers(With(text, players_territoryPlayer, "2λ2λ2"));
    EXPECT_EQ(Land(0).Player(), &Seat(0));
    EXPECT_THAT(log, ElementsAre("Mismatch with game state territory units | Game State: 42 | Players: 3 | Map: 42"));

    // Seat 7 does not exist, one value is empty and the last repeats seat 2, which leaves 2 and 0
    // in the order given.
    GameState::SetPlayers(With(text, players_stats_defeatedOrder, "2λ0λ7λλ2"));
    EXPECT_THAT(GameManager::game()->playersLost, ElementsAre(&Seat(2), &Seat(0)));
    // 99 lies beyond the 42 territories. The list replaces the former blockers, so 17 is free
    // again because it is not named.
    GameState::SetPlayers(With(text, players_territory_blockers, "0λ5λ99"));
    EXPECT_THAT(MapManager::Map()->BlockedTerritories(), ElementsAre(&Land(5))) << "land with an owner is none";

    // Cuts the text before key 353 and so drops that variable with everything after it.
    std::string others = text.substr(0, text.find("[353]"));
    GameState::SetPlayers(others);
    EXPECT_EQ(Seat(1).statsCardsTraded, 0) << "missing statistics count as 0";
    EXPECT_EQ(Seat(1).avatarID, "AVATAR 1") << "other missing keys change nothing";
    EXPECT_EQ(Seat(1).lobbyIndex, 1);
}

TEST_F(GameStateTest, ADeckOfOneWildCardSurvives)
{
    StartMatch({"P", "Ann"});
    DealLand();
    // One card is the delicate length for a list: a single empty value reads back as no values, so
    // a card must not be written as an empty text.
    Deck().SetArray({Card()});
    Seat(0).cards = {Card()};
    std::string text = GameState::players();
    // Both piles are emptied first, or the cards left over would satisfy the checks below.
    Deck().SetArray({});
    Seat(0).cards.clear();
    GameState::SetPlayers(text);
    EXPECT_EQ(Deck().Length(), 1);
    EXPECT_EQ(Seat(0).cards.size(), 1);
}

TEST_F(GameStateTest, OnlyTheSaveOfThisDeviceCountsPendingUnits)
{
    StartMatch({"P", "Ann"});
    DealLand();
    // Land 0 has 1 unit. The local save takes the pending -4 off, 1 - (-4) = 5, while the text of
    // a match with friends keeps the 1.
    Land(0).SetPendingUnits(-4);
    EXPECT_THAT(GameState::players(), HasSubstr("[14]ϟ5λ2λ"));
    Config::SetSetupGameType(eGameSetupType::friendsHost);
    EXPECT_THAT(GameState::players(), HasSubstr("[14]ϟ1λ2λ"));
}

TEST_F(GameStateTest, SetupReadsNamesNumbersAndDefaults)
{
    // Names count in either case and enum values may be numbers. The empty turn time becomes 60
    // seconds and the x as minimum rank becomes 0, without an error.
    GameState::SetSetup("[50]ϟclassicΣ[53]ϟcapitalconquestΣ[65]ϟ30Σ[54]ϟΣ[57]ϟtrueΣ[59]ϟxΣ[56]ϟsession");
    EXPECT_EQ(MapManager::MapData(), GameData::map().classic());
    EXPECT_EQ(GameManager::gameMode, eGameMode::CapitalConquest);
    EXPECT_EQ(GameManager::maxTroops, eMaxTroops::Max30);
    EXPECT_EQ(GameManager::turnTime, eTurnTime::Seconds60);
    EXPECT_TRUE(GameManager::isFogOfWar);
    EXPECT_EQ(GameManager::minimumRank, 0);
    EXPECT_EQ(MatchHost::Session().gameID, "session");
    EXPECT_TRUE(GameManager::game());
    EXPECT_THAT(GameState::setup(), HasSubstr("[65]ϟ30Σ"));

    // SetSetup treats an unknown map as no map and gives up the running match, whereas Validate
    // refuses a text with the same map and leaves the match alone.
    GameState::SetSetup("[50]ϟ39");
    EXPECT_FALSE(MapManager::MapData());
    EXPECT_FALSE(MapManager::Map());
    EXPECT_FALSE(GameManager::game()) << "without a board there is no match";
    EXPECT_EQ(GameState::setup(), "");
}

TEST_F(GameStateTest, TheCardBonusFollowsTheTradedSets)
{
    StartMatch({"P", "Ann"});
    GameManager::isFixedCardValues = false;
    // The 99 in the text is ignored here, because the bonus follows from whole sets of three: 7
    // cards are two sets and give 8, 18 cards are six and give 20. The growth is limited: 33,333
    // sets in steps of 5 would lead far beyond 2545.
    for (auto [traded, bonus] : {std::pair(0, 4), {3, 6}, {7, 8}, {18, 20}, {100000, 2545}}) {
        Seat(1).statsCardsTraded = traded;
        GameState::SetSelection("[102]ϟ99");
        EXPECT_EQ(GameManager::game()->cards().CardBonus(), bonus) << traded;
    }
    // With fixed values nothing is worked out from the traded cards, so the number in the text
    // counts.
    GameManager::isFixedCardValues = true;
    GameState::SetSelection("[100]ϟ2Σ[101]ϟcombatΣ[102]ϟ99");
    EXPECT_EQ(GameManager::game()->cards().CardBonus(), 99);
    EXPECT_EQ(GameManager::game()->player(), &Seat(0)) << "there is no third seat";
    EXPECT_EQ(GameManager::game()->mode(), GameControl::eMode::combat);
}

TEST_F(GameStateTest, AnOnlineMatchGoesOnAlone)
{
    struct Account : MatchAccount {
        int64_t UserID() const override { return 7; }
    } account;
    MatchHost::Set(&account);
    StartMatch({"P", "Ann", "Bob"});
    Seat(0).userId = 7;
    Seat(0).rank = 900;
    // Without an AI, Bob counts as a person who is not at this device, and the next line makes it
    // his turn.
    Seat(2).ClearAI();
    GameManager::game()->SetPlayer(&Seat(2), true);
    // Static because the member functions of a local class cannot use automatic variables of the
    // function around it.
    static const Player* begun;
    struct Mind : AI {
        using AI::AI;
        void StartAction(bool) override { begun = &GetPlayer(); }
    };
    // Set only after StartMatch, so Ann keeps her ordinary AI and just the one made for Bob is a
    // Mind.
    AI::SetMaker([](auto&&... of) { return std::make_unique<Mind>(of...); });
    // Seat 0 keeps its rank of 900 in spite of the 0 here. Two values for isAdult do not match
    // three seats and are logged as invalid.
    GameState::SetOnline("[201]ϟformer deviceλλbob'sΣ[202]ϟ0λ1,200.5λ3Σ[203]ϟTrueλTrue");
    EXPECT_FALSE(Seat(0).isAi()) << "its user is signed in here";
    EXPECT_EQ(Seat(0).rank, 900);
    EXPECT_EQ(Seat(1).rank, 1200.5f);
    EXPECT_TRUE(Seat(2).isAi());
    EXPECT_EQ(begun, &Seat(2)) << "whose turn it is";
    // The maker is global; left in place, it would give later tests a Mind for every new AI.
    AI::SetMaker(nullptr);
    EXPECT_THAT(log, ElementsAre("Invalid online_players_isAdult | Array Length: 2 / 3 Players",
                                 "Restore Online Game Offline", "Automate Player | Player: Bob | Bot Type: classic"));
}

TEST_F(GameStateTest, RefusedTextsChangeNothing)
{
    StartRichMatch();
    std::string text = GameState::complete();
    // Σ takes two bytes in UTF-8, so + 2 starts the text at its second variable. Three seats have
    // the numbers 0 to 2, which puts 3 one too far. 2000000000 fits an int but is refused all the
    // same. The Σ pasted into the device ids opens a second variable with key 3, which may occur
    // only once. The match is compared after each text, so a change that slips through shows at
    // the text that caused it.
    for (const std::string& damaged : {
             std::string(),
             text.substr(text.find("Σ") + 2), // no map
             With(text, setup_mapPack, "39"), // no such map
             With(text, setup_mapPack, "80"), // no board
             With(text, players_packId, "1"), // another map than that of the rules
             With(text, setup_gameMode, "6"), // nobody plays it
             With(text, setup_gameMode, "KingOfTheHill"),
             With(text, players_units, "1λtwoλ3"),
             With(text, players_units, "1λ2000000000λ3"),
             With(text, players_territory_portals, "3λ3.5"),
             With(text, players_names, "AλBλCλDλEλFλG"),
             With(text, players_names, ""),
             With(text, selection_player, "3"),
             With(text, selection_mode, "5"),
             With(With(text, setup_gameMode, "0"), selection_mode, "4"), // nobody has a capital there
             With(text, players_territoryUnits, "1λ2"),
             With(text, players_deviceIds, "Σ[3]ϟtwice"),
             Key(setup_mapPack, "0") + "Σ" + Key(players_country, "[3]"),
         }) {
        SCOPED_TRACE(damaged);
        EXPECT_FALSE(GameState::Validate(damaged));
        EXPECT_EQ(GameState::complete(), text);
    }
    // The setters report such values by throwing, and the final comparison shows that they do so
    // before they have touched the match.
    EXPECT_THROW(GameState::SetPlayers(With(GameState::players(), players_ids, "1λx")), GameStateError);
    EXPECT_THROW(GameState::SetAll(With(GameState::setup(), setup_mapPack, "no"), GameState::players(), ""),
                 GameStateError);
    EXPECT_EQ(GameState::complete(), text);
}

TEST_F(GameStateTest, AMatchOfAnUnknownCustomGameCanBeSavedAgain)
{
    StartRichMatch();
    // The id belongs to no known game, so the data of the classic custom game steps in instead of
    // leaving the match without any.
    ASSERT_TRUE(GameState::Validate(With(GameState::complete(), setup_gameID, "987654")));
    EXPECT_EQ(GameManager::gameData, GameData::custom().custom_classic());
    EXPECT_TRUE(GameState::IsReadable(GameState::complete()));
}

TEST_F(GameStateTest, ScenarioTextsStartFromTheBeginning)
{
    struct Account : MatchAccount {
        std::string DisplayName() const override { return "1"; }
    } account;
    MatchHost::Set(&account);
    StartRichMatch(eGameMode::WorldDomination);
    // Seat 1 now bears the name of the account's user and is written as P, while Bob keeps his
    // name.
    Seat(1).SetName("1");
    std::string text = GameState::scenario();
    EXPECT_THAT(text, HasSubstr("[3]ϟPλPλBobΣ[9]ϟ0λ4λ8Σ"));
    EXPECT_THAT(text, HasSubstr("[250]ϟ1Σ[100]ϟ0"));
    // What ties the text to one session and its people is left out, and the text must still be
    // accepted without it.
    for (eGameStateVariable key : {setup_gameID, setup_serverID, players_ids, players_deviceIds, players_stats_dice})
        EXPECT_FALSE(GameState::Contains(text, key));
    EXPECT_TRUE(GameState::Validate(text));
}

TEST_F(GameStateTest, TheLobbyCopiesTheHostsSeats)
{
    struct Lobby : MatchLobby {
        std::vector<std::unique_ptr<PlayerSelectInfo>> slots;
        // Hands out the container itself, so SetLobby can create slots in it and not just change
        // those that are there.
        std::vector<std::unique_ptr<PlayerSelectInfo>>* Slots() override { return &slots; }
    } lobby;
    EXPECT_EQ(GameState::lobby(), "");
    MatchHost::Set(&lobby);
    for (const char* name : {"Ann", "R2"}) {
        PlayerSelectInfo& slot = *lobby.slots.emplace_back(std::make_unique<PlayerSelectInfo>());
        slot.SetName(name);
        slot.colorID = "color_red";
        slot.rank = 1050.5f;
        // The comma parts the ids within one slot's list, so the one inside "a,b" is written as a
        // question mark and comes back that way.
        slot.availableColorIDs = {"color_red", "a,b"};
    }
    lobby.slots[1]->type = PlayerSelectInfo::eType::Robot;
    std::string text = GameState::lobby();
    EXPECT_THAT(text, HasSubstr("[150]ϟ0λ1Σ[151]ϟ1λ1Σ[160]ϟ0λ0Σ[152]ϟAnnλR2Σ"));

    lobby.slots.clear();
    GameState::SetLobby(text);
    ASSERT_EQ(lobby.slots.size(), 2);
    EXPECT_EQ(GameState::lobby(), text);
    EXPECT_THAT(lobby.slots[0]->availableColorIDs, ElementsAre("color_red", "a?b"));

    // A text with just the colours changes nothing else, and the third colour does not add a slot.
    GameState::SetLobby("[168]ϟcolor_blueλcolor_greenλcolor_pink");
    EXPECT_EQ(lobby.slots[1]->colorID, "color_green");
    EXPECT_EQ(lobby.slots.size(), 2);

    lobby.slots[0]->deviceId = "tablet";
    lobby.slots[0]->userId = 7;
    const std::string joiners = "[150]ϟ1Σ[167]ϟxΣ[168]ϟcolor_pinkλcolor_pink";
    GameState::SetLobbyColor(joiners, "tablet", 8); // somebody else who claims the device
    EXPECT_EQ(lobby.slots[0]->colorID, "color_blue");
    // Device and user must both match. Even then just the slot of that player changes: slot 1
    // stays green although the text offers pink for it too.
    GameState::SetLobbyColor(joiners, "tablet", 7);
    EXPECT_EQ(lobby.slots[0]->colorID, "color_pink");
    EXPECT_EQ(lobby.slots[1]->colorID, "color_green");
    EXPECT_EQ(lobby.slots.size(), 2);
}
