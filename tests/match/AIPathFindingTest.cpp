/*
 * Checks the search for ways over land, the shortening of a path and the grouping of targets. The
 * lands form a row, so expected paths can be read as digits, and extra links add shortcuts.
 * Calling Load again sets up row, links and owners anew.
 */
#include "match/board/AIPathFinding.h"
#include "MatchFixture.h"

using enum AIPathFinding::eMode;

// Nine lands in a row, the player's up to the one in the middle.
class AIPathFindingTest : public MatchFixture {
protected:
    AIPathFindingTest() { Load({}); }

    void Load(std::vector<std::pair<int, int>> links)
    {
        LoadRow(9, std::move(links));
        StartMatch({"P", "Ann"});
        for (int i = 0; i < 9; ++i) Land(i).SetPlayer(&Seat(i < 5 ? 0 : 1));
    }

    static std::string Path(AIPathFinding::eMode mode, int source, std::vector<int> targets,
                            std::vector<int> ignore = {})
    {
        std::vector<Territory*> to, not_by;
        for (int target : targets) to.push_back(&Land(target));
        for (int land : ignore) not_by.push_back(&Land(land));
        auto path = AIPathFinding::SearchBest(mode, &Land(source), to, not_by);
        if (!path) return "none";
        std::string text;
        for (const Territory* land : path->path) text += land->IDText();
        return text;
    }
};

TEST_F(AIPathFindingTest, FindsAWayOverTheLandThatTheModeAllows)
{
    EXPECT_EQ(Path(fortify, 0, {4}), "01234");
    EXPECT_EQ(Path(fortify, 0, {0}), "0");
    EXPECT_EQ(Path(fortify, 0, {5}), "none");
    EXPECT_EQ(Path(fortify, 0, {1, 2}), "none") << "one target only";
    EXPECT_EQ(Path(attackGoalSingle, 4, {7}), "4567");
    // Land 4 is the player's own and lies between 3 and the enemy, so no attack leads from 3.
    EXPECT_EQ(Path(attackGoalSingle, 3, {7}), "none");
    // This mode passes through all targets, whatever their order in the list.
    EXPECT_EQ(Path(cross, 4, {6, 5}), "456");
    EXPECT_EQ(Path(cross, 4, {}), "4");
    EXPECT_EQ(Path(any, 3, {0, 8}), "3210") << "toward the nearest";
    // Leaving out 6 cuts the row in two.
    EXPECT_EQ(Path(any, 3, {8}, {6}), "none");
    EXPECT_EQ(AIPathFinding::SearchAll(any, &Land(0), std::vector{&Land(8)}).size(), 1);
}

TEST_F(AIPathFindingTest, TakesShortcuts)
{
    Load({{0, 3}});
    EXPECT_EQ(Path(fortify, 0, {3}), "03");

    AIPath path(Seat(0).countriesOwn()); // 0 1 2 3 4
    // Four moves of 10 each. The link from 0 to 3 shortens the path to 0 3 4, and steps() counts
    // those three lands, not the two moves.
    EXPECT_EQ(path.distance, 40);
    path.CompressPath();
    EXPECT_EQ(path.steps(), 3);
    EXPECT_EQ(path.last(), &Land(4));

    Load({{0, 8}, {8, 3}});
    // The shorter way may use a land that was not in the path: 0 8 3 takes two moves instead of
    // three.
    Land(8).SetPlayer(&Seat(0));
    AIPath detour({});
    for (int land : {0, 1, 2, 3}) detour.Add(&Land(land));
    EXPECT_EQ(detour.distance, 30);
    detour.CompressPath();
    EXPECT_THAT(detour.path, testing::ElementsAre(&Land(0), &Land(8), &Land(3)));
}

TEST_F(AIPathFindingTest, GroupsTargetsThatHangTogether)
{
    std::vector targets{&Land(0), &Land(7), &Land(1), &Land(8), &Land(4)};
    // The groups come nearest first, seen from x 70, but within its group 0 stays ahead of the
    // nearer 1.
    auto clusters = AIPathFinding::GetLinkedClusters({70, 0, 0}, targets);
    ASSERT_EQ(clusters.size(), 3);
    EXPECT_THAT(clusters[0], testing::ElementsAre(&Land(7), &Land(8)));
    EXPECT_THAT(clusters[1], testing::ElementsAre(&Land(4)));
    EXPECT_THAT(clusters[2], testing::ElementsAre(&Land(0), &Land(1)));
}
