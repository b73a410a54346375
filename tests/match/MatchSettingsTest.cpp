/*
 * Checks which match options are remembered between matches and which fall back to defaults. A
 * test sets the static fields of GameManager, lets MatchSettings save or load them and compares
 * the fields afterwards. The setup game type in Config decides what is kept, so it has to be set
 * before saving or loading. The last test puts a relay into MatchHost instead and looks at what
 * Settings then holds about the last online game.
 */
#include "match/MatchSettings.h"
#include "MatchFixture.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "match/MatchHost.h"
#include "match/host/MatchRelay.h"

class MatchSettingsTest : public MatchFixture {
protected:
    // Stored preferences are wiped before each test body, or the outcome would depend on which
    // test ran earlier.
    MatchSettingsTest() { CachedPrefs::DeleteAll(); }
};

TEST_F(MatchSettingsTest, AFreshInstallationHasItsDefaults)
{
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    // Set before loading and expected unchanged at the end: for friendsJoin the load leaves the
    // turn time alone.
    GameManager::turnTime = eTurnTime::Minutes8;
    MatchSettings::LoadGameSettings();
    EXPECT_EQ(GameManager::botDifficulty, AI::Difficulty::medium);
    EXPECT_TRUE(GameManager::isAutoSetup && GameManager::isFortifyOnce && GameManager::isFixedCardValues);
    EXPECT_TRUE(GameManager::isAlliance && GameManager::isRanked);
    EXPECT_FALSE(GameManager::isFogOfWar || GameManager::isBlockers);
    EXPECT_EQ(GameManager::diceRolls, eDiceRoll::BalancedBlitz);
    EXPECT_EQ(GameManager::maximumRank, 5);
    EXPECT_EQ(GameManager::turnTime, eTurnTime::Minutes8) << "who joins takes the host's";
}

TEST_F(MatchSettingsTest, EachKindOfMatchRemembersItsOwnOptions)
{
    struct Case {
        eGameSetupType type;
        eTurnTime turnTime;
        bool keepsMode, keepsAlliance, keepsRank;
    };
    for (const Case& one : {Case{eGameSetupType::onlineHost, eTurnTime::Seconds120, true, true, true},
                            {eGameSetupType::friendsHost, eTurnTime::Seconds120, true, true, false},
                            {eGameSetupType::localSingle, eTurnTime::Unlimited, true, false, false},
                            {eGameSetupType::localGroup, eTurnTime::Unlimited, true, false, false},
                            {eGameSetupType::onlineJoin, eTurnTime::Seconds60, false, false, false},
                            {eGameSetupType::localScenario, eTurnTime::Seconds60, false, false, false}}) {
        SCOPED_TRACE(EnumUtil::ToString(one.type));
        CachedPrefs::DeleteAll();
        Config::SetSetupGameType(one.type);
        // Nothing resets the mode, alliance and rank between saving and loading, so a false in the
        // table means that the load itself replaces the value.
        GameManager::gameMode = eGameMode::Speedy;
        GameManager::turnTime = eTurnTime::Unlimited; // online matches never remember that
        GameManager::isAlliance = false;
        GameManager::minimumRank = 3;
        MatchSettings::SaveGameSettings();
        // A third value between saving and loading tells the outcomes apart. Seconds60 was left
        // alone by the load, Unlimited was restored from the save, and Seconds120 is neither of
        // them but what an online host gets instead.
        GameManager::turnTime = eTurnTime::Seconds60;
        MatchSettings::LoadGameSettings();
        EXPECT_EQ(GameManager::gameMode == eGameMode::Speedy, one.keepsMode);
        EXPECT_EQ(!GameManager::isAlliance, one.keepsAlliance);
        EXPECT_EQ(GameManager::minimumRank == 3, one.keepsRank);
        EXPECT_EQ(GameManager::turnTime, one.turnTime);
    }
}

TEST_F(MatchSettingsTest, BlockersOfAnIcyMapDontStayOnElsewhere)
{
    Config::SetSetupGameType(eGameSetupType::localSingle);
    // Blockers are switched on before both saves, yet the load must give false on the frozen map
    // and true on the classic one.
    for (const DMap* map : {GameData::map().frozenClassic(), GameData::map().classic()}) {
        MapManager::SetMap(map);
        GameManager::isBlockers = true;
        MatchSettings::SaveGameSettings();
        MatchSettings::LoadGameSettings();
        EXPECT_EQ(GameManager::isBlockers, map == GameData::map().classic());
    }
}

TEST_F(MatchSettingsTest, TheOnlineMatchIsRememberedFromInside)
{
    struct Relay : MatchRelay {
        bool isJoined = false;
        bool IsJoined() const override { return isJoined; }
        std::string Room() const override { return "room"; }
    } relay;
    MatchHost::Set(&relay);
    StartMatch({"P", "Ann"});
    MatchSettings::StoreLastOnlineGame();
    // Storing before the relay has joined must not make a valid last game; the same call after
    // joining keeps the room as its id.
    EXPECT_FALSE(Settings::IsLastOnlineGameValid());
    relay.isJoined = true;
    MatchSettings::StoreLastOnlineGame();
    EXPECT_TRUE(Settings::IsLastOnlineGameValid());
    EXPECT_EQ(Settings::lastOnlineGameId(), "room");
}
