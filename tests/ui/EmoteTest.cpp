/*
 * Plays an emote from picture assets and follows it to its end: data set during a show is ignored,
 * Completed releases the asset and clears the picture, and a negative count plays on.
 */
#include "ui/widgets/Emote.h"
#include "assets/AssetComponents.h"
#include "assets/SpriteSheetImage.h"
#include "data/GameData.h"
#include "engine/InterfaceFixture.h"
#include "ui/screens/UIComponents.h"

using EmoteTest = InterfaceFixture;

TEST_F(EmoteTest, PlaysUntilItsBubbleHasGone)
{
    RegisterAssetComponents();
    RegisterUIComponents();
    auto asset = [](int count, int repeats) -> EmoteAsset& {
        // Static, so that both assets share one sheet that outlasts the lambda.
        static const Texture sheet(glm::ivec2(4));
        std::vector<std::unique_ptr<Sprite>> pictures;
        for (int i = 0; i < count; ++i)
            pictures.push_back(std::make_unique<Sprite>(std::to_string(i), sheet, glm::vec2(0), glm::vec2(4)));
        EmoteAsset& made = Object::New("asset").Add<EmoteAsset>();
        made.SetPictures(nullptr, std::move(pictures), 10, repeats);
        return made;
    };
    const DChatEmote& row = *GameData::chatEmote().Item(0);
    EmoteAsset &twice = asset(5, 2), &other = asset(3, 1);
    Emote& emote = *Build("<Canvas><EmoteView name='emote'/></Canvas>").Find("emote")->Get<Emote>();
    Image& image = *emote.SpriteSheetImage()->Image();

    // 5 pictures * 2 repeats * 2 = 20, at 10 a second. It therefore still plays after 1.5 s and
    // has stopped after 2.5 s.
    emote.SetData(row, twice, 2); // 20 pictures, 2 s
    emote.Show(false);
    emote.SetData(row, other, 1); // what is shown goes on
    EXPECT_EQ(emote.Asset(), &twice);
    EXPECT_TRUE(twice.InUse());
    Loop::RunFor(1.5);
    EXPECT_TRUE(emote.SpriteSheetImage()->IsPlaying());
    Loop::RunFor(1);
    EXPECT_FALSE(emote.SpriteSheetImage()->IsPlaying());
    // Pictures are named by index, so "4" is the last of five, left standing at the end.
    EXPECT_EQ(image.GetSprite()->Name(), "4");

    emote.Completed();
    EXPECT_FALSE(twice.InUse());
    EXPECT_EQ(image.GetSprite(), nullptr);
    emote.SetData(row, other, 1);
    emote.Show(true);
    emote.Completed();
    Loop::RunFor(1);
    EXPECT_EQ(image.Alpha(), 0) << "it went while it faded in";
    // One round of three pictures takes 0.3 s, so playing after 20 s shows that it repeats.
    emote.SetData(row, other, -1);
    Loop::RunFor(20);
    EXPECT_TRUE(emote.SpriteSheetImage()->IsPlaying()) << "without end";
}
