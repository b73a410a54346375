/*
 * Checks that the camera keeps land under the pointer while it is dragged or zoomed, goes near and
 * home on double clicks, and holds its view of a battle and its flight behind menus. Tests send
 * input reports and step the loop, so that the fixture's modules react, then project places on the
 * board back to pixels or read the eye's position. At home the eye stands at z -680 within its
 * parent, and values closer to zero are nearer to the board.
 */
#include "map/GameCamera.h"
#include "BoardFixture.h"

class GameCameraTest : public BoardFixture {
protected:
    // How far the place on the board is from the pixel, as a share of the window's height.
    static float Slip(const glm::vec3& place, glm::vec2 pixel)
    {
        // A share of the height makes one limit fit all windows: 0.003 allows about 2 pixels at
        // 720 and 6 at 2160.
        return glm::distance(glm::vec2(TheCamera().Eye().ToPixel(place)), pixel) / float(Window::Size().y);
    }
};

TEST_F(GameCameraTest, LandStaysUnderTheHandAtEveryFrameRateAndWindowHeight)
{
    constexpr float least = 0.003f;
    for (const int height : {720, 1080, 2160})
        for (const int rate : {30, 60, 144}) {
            SCOPED_TRACE(testing::Message() << height << " pixels, " << rate << " frames a second");
            Window::SetSize({height * 16 / 9, height});
            // Each pair of height and rate starts from the same view, whatever the pair before it
            // left behind.
            TheCamera().Reset();
            const double frame = 1.0 / rate;
            const auto send = [&](Input::Report report) {
                Input::Send(std::move(report));
                Loop::Step(frame);
            };
            const auto rest = [&] {
                // As many frames as the rate has in a second, so any movement gets the same time
                // to settle at 30 as at 144.
                for (int i = 0; i < rate; ++i) Loop::Step(frame);
            };

            const glm::vec2 size = Window::Size(), from = size * 0.5f, way = size * glm::vec2(0.12f, -0.08f);
            send({Kind::PointerMoved, from});
            // The place under the pointer is noted before the button goes down, as the drag moves
            // the board beneath it.
            const glm::vec3 land = GameInput::GetGroundClick(from);
            send({Kind::Button, {}, 0, true});
            for (int i = 1; i <= rate / 2; ++i) {
                // The hand covers the way in half a second at any rate: 15 steps at 30 frames a
                // second, 72 at 144.
                const glm::vec2 hand = from + way * (float(i) / float(rate / 2));
                send({Kind::PointerMoved, hand});
                EXPECT_LT(Slip(land, hand), least) << "dragged for " << i << " frames";
            }
            send({Kind::Button, {}, 0, false});
            rest();
            EXPECT_LT(Slip(land, from + way), least) << "after the drag";

            // Three notches toward a place aside of the middle, and one back.
            const glm::vec2 aside = size * glm::vec2(0.62f, 0.55f);
            send({Kind::PointerMoved, aside});
            // Taken only after the drag has come to rest, since the land under this pixel has
            // changed with it.
            const glm::vec3 goal = GameInput::GetGroundClick(aside);
            for (const float notches : {1.0f, 1.0f, 1.0f, -1.0f}) {
                send({Kind::Wheel, {0, notches}});
                // About a tenth of a second lies between notches, and the slip is checked in each
                // of these frames and not only at the end.
                for (int i = 0; i < rate / 10; ++i) {
                    Loop::Step(frame);
                    EXPECT_LT(Slip(goal, aside), least) << "while it zooms";
                }
            }
            rest();
            EXPECT_LT(Slip(goal, aside), least) << "after the zoom";
            // Three notches in and one out leave two, each worth 80: -680 + 160 = -520.
            EXPECT_NEAR(-680 + 2 * 80, TheCamera().Eye().Self().LocalPosition().z, 0.5f);
        }
}

TEST_F(GameCameraTest, ADoubleClickGoesNearAndTheNextOneHome)
{
    // Two clicks 0.15 seconds apart, then a second for the flight, before the eye's distance is
    // read.
    const auto doubleClick = [] {
        for (int i = 0; i < 2; ++i) {
            Press(true);
            Press(false);
            Loop::RunFor(0.15);
        }
        Loop::RunFor(1);
        return TheCamera().Eye().Self().LocalPosition().z;
    };
    Begin(GameControl::eMode::deploy, {"Alaska"});
    Point({960, 540});
    EXPECT_FLOAT_EQ(-420, doubleClick());
    EXPECT_FLOAT_EQ(-680, doubleClick());
}

TEST_F(GameCameraTest, TheAttackerStandsWhereTheBattleIsSeenFrom)
{
    const glm::vec3 west(0), east(100, 0, 0), northEast(100, 0, 100);
    EXPECT_TRUE(GameCamera::IsAttackerLeft(west, east));
    EXPECT_FALSE(GameCamera::IsAttackerLeft(east, west));
    // A difference in depth doesn't change the answer, while swapping the two sides turns it
    // round.
    EXPECT_TRUE(GameCamera::IsAttackerLeft(west, northEast));
    EXPECT_FALSE(GameCamera::IsAttackerLeft(northEast, west));
}

TEST_F(GameCameraTest, AWindowOfAnotherShapeStillShowsTheBattle)
{
    Begin(GameControl::eMode::combat, {"Alaska"});
    Territory* battle[] = {&Land("Kamchatka"), &Land("Alaska")};
    TheCamera().Set(GameCamera::eType::attackBattle, battle);
    Loop::RunFor(3);
    const glm::vec3 place = TheCamera().Eye().Self().Position();
    Window::SetSize({1100, 720});
    // A single frame is too short to fly back from elsewhere, so the camera must have stayed
    // within 1 of its place when the window became narrower.
    Loop::Step(0.02);
    EXPECT_LT(glm::distance(place, TheCamera().Eye().Self().Position()), 1);
}

TEST_F(GameCameraTest, TheFlightBehindMenusStaysOverTheBoardAndEndsAtHome)
{
    // The place on the ground in the middle of the window stands for where the camera looks.
    const auto seen = [] { return GameInput::GetGroundClick(glm::vec2(Window::Size()) / 2.0f); };
    for (const auto type : {GameCamera::SequenceType::Normal, GameCamera::SequenceType::MapPreview}) {
        // Takes any board away, so that the flight starts before there is one and has to go on
        // once it comes.
        MapDisplay::Init();
        TheCamera().StartSequence(type);
        ShowBoard(); // as for guests of a match, who are in its lobby before the board has come
        float way = 0;
        glm::vec3 before = seen();
        for (int second = 0; second < 120; ++second) {
            for (int i = 0; i < 10; ++i) {
                Loop::Step(0.1);
                // The fixture's steps call only OnUpdate, so the flight has to be moved along
                // here, for 120 seconds of game time in all.
                TheCamera().UpdateSequence();
            }
            // Adds up straight lines between looks a second apart, so the true way is at least
            // this long.
            way += glm::distance(before, seen());
            before = seen();
            ASSERT_LT(std::abs(before.x), 600);
            ASSERT_LT(std::abs(before.z), 400);
        }
        EXPECT_GT(way, 600);
        TheCamera().StopSequence();
        EXPECT_EQ(glm::vec3(0, 0, -680), TheCamera().Eye().Self().LocalPosition());
    }
}
