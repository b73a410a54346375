/*
 * Tests how a seat's colour id and place turn into concrete colours and shapes under the
 * colour-blind settings of the account. The fixture hands its own account to MatchHost, and the
 * tests change its fields between expectations. The same colour object then answers differently
 * without being rebuilt, so the settings are read when a colour is asked for.
 */
#include "MatchFixture.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/base/Color.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"

class GamePlayerColorTest : public MatchFixture {
protected:
    struct Account : MatchAccount {
        ::ColorblindMode mode = ::ColorblindMode::None;
        float intensity = 1;
        ::ColorblindMode ColorblindMode() const override { return mode; }
        float ColorblindIntensity() const override { return intensity; }
    } account;
    // The host gets the address, not a copy, so later changes to mode and intensity take effect
    // without another Set.
    GamePlayerColorTest() { MatchHost::Set(&account); }
};

TEST_F(GamePlayerColorTest, ASeatWearsItsColourUntilItIsBlended)
{
    const DPlayerColor& red = *DPlayerColor::GetColor("color_red", false);
    const DPlayerColor& blue = *DPlayerColor::GetColor("color_blue", false);
    GamePlayerColor color("color_blue", 9);
    EXPECT_EQ(color.Game(), blue.game);
    EXPECT_EQ(color.Index(), GameData::playerColor().IndexOf(&blue));

    account.mode = ColorblindMode::Protanopia;
    EXPECT_EQ(Color::Write(color.Game()), "#7700D4") << "by its place, which is at most the sixth";
    // At intensity 0 nothing is mixed in, although a mode is still chosen.
    account.intensity = 0;
    EXPECT_EQ(color.Game(), blue.game);

    account.mode = ColorblindMode::Deuteranopia;
    account.intensity = 0.5f;
    color.SetData("color_blue", 0);
    // The mix starts from the red of place 0, not from the blue of the id, and half intensity
    // makes it the plain mean of the two colours.
    EXPECT_TRUE(Color::IsSame(color.Game(), (red.game + *Color::Read("#FF1E1E")) / 2.f));

    account.mode = ColorblindMode::None;
    // An id without data falls back to red.
    color.SetData("color_unknown", 0);
    EXPECT_EQ(color.UI(), red.ui);
    color.SetData("", 0);
    EXPECT_EQ(color.Saturation(), glm::vec4(0));
}

TEST_F(GamePlayerColorTest, ShapesFollowTheSeats)
{
    StartMatch({"P", "Ann", "Bob", "Cat", "Dan", "Eva"});
    EXPECT_EQ(Seat(5).GetPlayerShape(), PlayerShape::Circle);
    account.mode = ColorblindMode::Tritanopia;
    EXPECT_EQ(Seat(0).GetPlayerShape(), PlayerShape::Circle);
    EXPECT_EQ(Seat(5).GetPlayerShape(), PlayerShape::Cloud);
    Seat(5).colorID = "color_red";
    // The new colorID does not show here: picture and tint still follow the sixth place.
    EXPECT_EQ(Seat(5).GetPlayerShapeText(), "<sprite name=\"game_map_pieces_cloud\" color=#8B40B8>");
    EXPECT_EQ(GetName(PlayerShape(6)), "");
}
