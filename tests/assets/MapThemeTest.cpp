/*
 * Loads map themes from their data rows and checks the sprites and card figures they end up with,
 * including those taken from another theme. A row owns its loaded asset: Asset() is null before
 * Load, and Unload changes the state back.
 */
#include "AssetsFixture.h"
#include "data/GameData.h"
#include "data/MapThemeAsset.h"

using MapThemeTest = AssetsFixture;

TEST_F(MapThemeTest, ARowLoadsWhatItAndItsFallbacksName)
{
    const DMapTheme &xmas = *GameData::mapTheme().xmas(), &riverTown = *GameData::mapTheme().riverTown();
    EXPECT_EQ(xmas.Asset(), nullptr);
    EXPECT_TRUE(xmas.Load());
    const MapThemeAsset* asset = xmas.Asset();
    ASSERT_TRUE(asset);
    EXPECT_EQ(asset->theme, DMapTheme::eTheme::Xmas);
    EXPECT_EQ(asset->cardDeckSprite->Name(), "game_card_5deck_xmas");
    ASSERT_EQ(asset->cardFigureAssets.size(), 3u);
    EXPECT_EQ(asset->GetCardFigureAsset("toy_cavalry")->name, "gameCards_toyCavalry");
    EXPECT_EQ(asset->GetCardFigureAsset("toy_cavalry")->sprite->Name(), "game_xmas_card_typeFigure_1");
    EXPECT_TRUE(asset->GetSpriteTroopAsset("default")->sprite) << "of the classic theme";
    EXPECT_TRUE(xmas.Load());
    EXPECT_EQ(xmas.Asset(), asset) << "once is enough";
    xmas.Unload();
    EXPECT_EQ(xmas.State(), DMapTheme::LoadState::Unloaded);

    riverTown.Load();
    EXPECT_TRUE(riverTown.Asset()->GetSpriteTroopAsset("guard")->sprite);
    // Unlike xmas, this theme has no troop called "default", and the lookup comes back empty.
    EXPECT_FALSE(riverTown.Asset()->GetSpriteTroopAsset("default"));
    riverTown.Unload();
}
