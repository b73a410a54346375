/*
 * Empties the stored preferences, reads back the defaults of Settings and Config, and then stores
 * a short list. DeleteAll has to come first, since values stored earlier in the same process would
 * otherwise be read in place of the defaults.
 */
#include "core/Settings.h"
#include "core/Config.h"
#include "core/Platform.h"
#include <gtest/gtest.h>

TEST(Settings, ReadTheirDefaultsOnAFreshInstallation)
{
    CachedPrefs::DeleteAll();
    EXPECT_EQ(Settings::name(), "Player");
    EXPECT_EQ(Settings::userID(), -1);
    EXPECT_EQ(Settings::adFrequencyGames(), 10);
    EXPECT_EQ(Settings::adInterstitialCooldown(), 60);
    EXPECT_EQ(Settings::gamesRequiredForStrangers(), 3);
    EXPECT_EQ(Settings::gameRequests(), GameRequestSettingType::Off);
    EXPECT_EQ(Settings::friendRequests(), FriendRequestSettingType::Off);
    EXPECT_EQ(Config::setupGameType(), Config::eGameSetupType::localSingle);
    EXPECT_EQ(Settings::deviceID().size(), 32);
    EXPECT_TRUE(Settings::canSendSupportCall());
    Settings::SetRpcBuffer({"a", "b"});
    EXPECT_EQ(Settings::rpcBuffer().size(), 2);
    EXPECT_EQ(Config::cipherKey().size(), 32);
}
