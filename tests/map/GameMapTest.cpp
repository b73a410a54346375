#include "BoardInPlayFixture.h"
#include "engine/canvas/Label.h"

class GameMapTest : public BoardInPlayFixture {};

TEST_F(GameMapTest, EachPhaseLightsTheLandThatCanBeUsed)
{
    using eMode = GameControl::eMode;
    Seat(0).SetUnits(3);
    Land(4).SetUnits(1);
    const std::pair<eMode, const char*> cases[] = {
        {eMode::claim, "024"}, {eMode::deploy, "024"}, {eMode::combat, "2"}, {eMode::fortify, ""}};
    for (auto [mode, lands] : cases) {
        GameManager::game()->SetMode(mode);
        Refresh();
        EXPECT_EQ(lands, Glowing()) << int(mode);
    }
    Land(1).SetPlayer(&Seat(0));
    Refresh();
    EXPECT_EQ("12", Glowing()) << "only land with two units can send some";
    map->SetHighlight(GameMap::eHighLight::fortifyTarget, Land(0));
    EXPECT_EQ("012", Glowing());
    map->SetHighlight(GameMap::eHighLight::attackTarget, Land(2));
    EXPECT_EQ("23", Glowing());

    Land(1).SetPlayer(nullptr);
    GameManager::game()->SetMode(eMode::claim);
    Refresh();
    EXPECT_EQ("1", Glowing());

    Land(3).SetHighlighted(true);
    map->CheckUpdateState();
    EXPECT_EQ("13", Glowing()) << "nobody asked for a refresh";
}

TEST_F(GameMapTest, PiecesShowTheirOwnerAndCount)
{
    using Icon = GameMapLabelInfo::IconType;
    Land(1).SetPlayer(nullptr);
    Land(2).SetIsCapital(true);
    Land(3).SetBlocker(true);
    Refresh();
    const Icon icons[] = {Icon::Circle, Icon::None, Icon::Capital, Icon::Blocker, Icon::Circle};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(icons[i], map->Label(Land(i))->Icon()) << i;
    auto units = [&](int land) { return map->Label(Land(land))->Puck().UnitsLabel().Text(); };
    EXPECT_EQ("3", units(2));
    EXPECT_EQ("", units(3));
    Land(2).SetUnits(0);
    Refresh();
    EXPECT_EQ("", units(2));

    GameManager::isFogOfWar = true;
    Refresh();
    EXPECT_EQ("?", units(5));
}

TEST_F(GameMapTest, ArrowsReachFromLandToLandAndSpareOnesGoOut)
{
    GameManager::game()->SetMode(GameControl::eMode::deploy);
    GameMapArrow::Arrows arrows = GameMapArrow::Create(GameMapArrow::Kind::flat, 0.7f, 2);
    const GameMapArrow::Pair pairs[] = {{&Land(0), &Land(5)}, {&Land(1), &Land(2)}, {&Land(2), &Land(3)}};
    GameMapArrowExtension::SetupArrows(arrows, pairs);
    EXPECT_TRUE(arrows[0]->isActive() && arrows[1]->isActive());
    const Bounds bounds = Object::Tops().end()[-2]->Get<MeshRenderer>()->GetBounds();
    EXPECT_NEAR(0, bounds.low.x, 15);
    EXPECT_NEAR(50, bounds.high.x, 15);

    GameMapArrowExtension::SetupArrows(arrows, Land(0), Land(1));
    EXPECT_TRUE(arrows[0]->isActive());
    EXPECT_FALSE(arrows[1]->isActive());

    GameManager::isFogOfWar = true; // land 1 is seen from land 0, land 5 from nowhere
    Land(4).SetPlayer(&Seat(1));
    GameMapArrowExtension::SetupArrows(arrows, Land(4), Land(5));
    EXPECT_FALSE(arrows[0]->isActive());
    const GameMapArrow::Pair path[] = {{&Land(3), &Land(4)}};
    GameMapArrowExtension::SetupArrowsFortify(arrows, path);
    EXPECT_TRUE(arrows[0]->isActive()) << "one end is enough";
}
