/*
 * Checks which name a player goes by and when leaving would cost the account. The fixture clears
 * the stored preferences, names the Steam link and fills the global account from JSON; the tests
 * then vary account and link and compare what ZorvSocial and the Zorv functions answer. The
 * account is global, so the fixture empties it again when a test ends.
 */
#include "backend/account/ZorvUser.h"
#include "engine/base/Preferences.h"
#include "platform/links/ZorvSocial.h"
#include <gtest/gtest.h>

namespace {
using Source = Zorv::SocialNetworkID;

class SocialTest : public testing::Test {
protected:
    SocialTest()
    {
        Preferences::DeleteAll();
        CachedPrefs::Init();
        link = social.GetSocialNetwork(Source::Steam);
        link->SetName("Ana of the Deep");
    }
    ~SocialTest() override { SetAccount("", "", false); }
    static void SetAccount(const std::string& name, const std::string& email, bool hasPassword)
    {
        Zorv::User().Account().Parse(
            Json(Json::Object{{"displayName", name}, {"email", email}, {"hasUserPass", int(hasPassword)}}));
    }
    ZorvSocial social;
    ZorvSocialNetwork* link;
};
} // namespace

TEST_F(SocialTest, ThePlayerIsNamedByTheChosenAccount)
{
    SetAccount("Ana", "", true);
    // The Steam row reads the link's own name, not the account's; Twitter was given no name and
    // falls back to "Unknown".
    const std::pair<Source, const char*> cases[] = {
        {Source::Zorv, "Ana"},        {Source::ZorvNoPassword, "Ana"}, {Source::Steam, "Ana of the Deep"},
        {Source::Twitter, "Unknown"}, {Source::None, "Logged Out"},
    };
    for (const auto& [source, name] : cases) {
        social.ChangeNameSource(source);
        EXPECT_EQ(Zorv::DisplayName(), name);
        EXPECT_EQ(Zorv::NameSource(), source);
    }
}

TEST_F(SocialTest, ItIsKnownWhetherThereIsAWayBack)
{
    const struct {
        const char *name, *email;
        bool hasPassword, isLinked, losesByLogout, losesWithoutSteam;
    } cases[] = {
        {"Ana", "", false, false, true, true},
        {"Ana", "ana@zorv.example", false, false, false, true}, // the address alone signs nobody in
        {"Ana", "", true, false, false, false},
        {"Ana", "", false, true, false, true},
    };
    for (const auto& one : cases) {
        SetAccount(one.name, one.email, one.hasPassword);
        // The link outlives a row, so its ID is set anew in every pass, and an empty ID means
        // unlinked.
        link->SetID(one.isLinked ? "7" : "");
        EXPECT_EQ(social.WillLogoutDestroyAccount(), one.losesByLogout) << one.email << one.hasPassword;
        EXPECT_EQ(social.WillDisconnectDestroyAccount(Source::Steam), one.losesWithoutSteam) << one.email;
    }
    // This still runs on the last row's state: no password, Steam linked as "7".
    EXPECT_FALSE(social.WillDisconnectDestroyAccount(Source::Facebook)); // Steam stays
}
