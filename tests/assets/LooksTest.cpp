/*
 * Checks how the things that data rows name look on screen: dice, troop pieces, 3D views inside a
 * canvas, emotes and packed pictures, and which defaults a player's selection falls back to. A
 * test either clones the asset a row loads or hands the row to a view and waits for its answer.
 * Views answer through a callback with a code, which the fixture collects in order, so tests
 * compare the codes as well as their number. The tests step the Loop themselves and can look at a
 * state between two steps.
 */
#include "AssetsFixture.h"
#include "assets/AvatarData.h"
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "assets/ResourceSpriteLoader.h"
#include "assets/SpriteSheetImage.h"
#include "assets/TroopPieceAsset.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Camera.h"

namespace {
class LooksTest : public AssetsFixture {
protected:
    // Waits until the callback has delivered the row's asset and returns the component of a fresh
    // clone, so a test changes its own copy and not the loaded asset. The handle stays alive until
    // the clone is made.
    template <class AssetType, class Row> AssetType& Copy(const Row& row)
    {
        AssetType* found = nullptr;
        auto handle = ZorvAddressable::Load(row, [&](AssetType* asset) { found = asset; });
        WaitFor([&] { return found; });
        return *found->Self().Clone(nullptr).template Get<AssetType>();
    }
    // The first call makes the canvas and later ones share it, so views of one test can compete
    // for their turns. The Image is added before the view is initialized.
    Image3D& NewView(const char* name)
    {
        if (!canvas) canvas = Object::New("canvas").Add<Canvas>().Self();
        Object& element = Object::New(name, canvas.Get());
        element.Add<Image>();
        Image3D& view = element.Add<Image3D>();
        view.Initialize(name);
        return view;
    }
    Ref<Object> canvas;
    std::vector<int> codes;
    Image3D::Callback Note()
    {
        return [this](int code) { codes.push_back(code); };
    }
};
} // namespace

TEST_F(LooksTest, DieTurnsItsFaceUp)
{
    EXPECT_EQ(DieAsset::AnglesFor({DieAsset::FaceType::Left, DieAsset::RotationType::Rotation90}),
              glm::vec3(0, 90, -90));
    DieAsset& die = Copy<DieAsset>(*GameData::dice().dice_classicDefault_base_red());
    // As Shapes::RoundedBox and DieLook::Faces lay the faces out, from one to six.
    const glm::vec3 faces[] = {{0, 1, 0}, {0, 0, 1}, {1, 0, 0}, {-1, 0, 0}, {0, 0, -1}, {0, -1, 0}};
    // The index counts from zero, so value 1 is index 1 and shows a two. Turning that face's
    // normal, here (0, 0, 1), by the die's rotation must make it point straight up.
    for (int value = 0; value < 6; ++value) {
        die.SetValueIndex(value);
        EXPECT_LT(glm::distance(die.Transform().LocalRotation() * faces[value], {0, 1, 0}), 1e-4f) << value + 1;
    }
    // An index beyond the six faces is clamped to the last one, 5.
    die.SetValueIndex(9);
    EXPECT_EQ(die.ValueIndex(), 5);
}

TEST_F(LooksTest, TroopPieceTakesColorGrowsAndShrinks)
{
    TroopPieceAsset& piece = Copy<TroopPieceAsset>(*GameData::troopPiece().troop_classic_stance_idle());
    piece.SetColor({1, 0, 0, 1});
    MaterialValues& look = piece.Transform().Get<MeshRenderer>()->Overrides();
    // Full red with alpha 1 arrives with alpha 0.5, and the outline takes 0.3 of the red with an
    // alpha of its own, 0.85.
    EXPECT_EQ(look.Color("_PlayerColor"), glm::vec4(1, 0, 0, 0.5f));
    EXPECT_LT(glm::distance(look.Color("_OutlineColor"), {0.3f, 0, 0, 0.85f}), 1e-5f);

    piece.AnimateOut();
    Loop::RunFor(0.1);
    // The way out is broken off after a tenth of a second. Its end must not hide the piece later,
    // when the way in has taken over.
    piece.AnimateIn();
    Loop::RunFor(1);
    EXPECT_TRUE(piece.IsVisible()) << "it turned back";
    EXPECT_FLOAT_EQ(piece.Self().LocalScale().x, 1);
    piece.AnimateOut();
    Loop::RunFor(1);
    EXPECT_FALSE(piece.IsVisible());
    piece.AnimateIn();
    // The scale is 0 before the Loop has made a step, so the piece doesn't flash up at full size.
    EXPECT_EQ(piece.Self().LocalScale().x, 0);
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(piece.Self().LocalScale().x, 1);
}

TEST_F(LooksTest, ViewAnswersEveryRequestOnce)
{
    const DDice* red = GameData::dice().dice_classicDefault_base_red();
    const DDice* gold = GameData::dice().dice_classicLogo_metal_gold();
    constexpr auto dice = Image3D::Camera3DSetting::StandardDice;
    // This object has no Image and was not initialized, so the view answers 9402 at once, without
    // a step of the Loop.
    Object::New("none").Add<Image3D>().SetData(red, dice, Note());
    EXPECT_EQ(codes, std::vector{9402});

    Image3D& view = NewView("view");
    view.SetData(red, dice, [](int) { FAIL() << "replaced by the next request for the same"; });
    view.SetData(red, dice, Note());
    // Asking for another die abandons the red one: its latest callback hears 9401 at once, as the
    // second code. The third, -1, comes when the gold die is there.
    view.SetData(gold, dice, Note());
    EXPECT_EQ(codes.back(), 9401);
    WaitFor([&] { return codes.size() == 3; });
    EXPECT_EQ(codes.back(), -1);
    EXPECT_EQ(view.GetDieAsset()->Data(), gold);
    EXPECT_EQ(view.GetDieAsset()->Transform().LayerIndex(), LayerNumber("UI3D"));
    view.SetData(gold, dice, Note());
    EXPECT_EQ(codes.size(), 4u) << "it is there already";

    // An abandoned request that asks for something else has its way.
    view.SetData(GameData::dice().dice_vintageWhite_base_white(), dice, [&](int code) {
        if (code == 9401) view.SetData(gold, dice, Note());
    });
    view.SetData(GameData::dice().dice_vintageRed_base_red(), dice, Note());
    WaitFor([&] { return codes.size() == 6; });
    // The white die's callback asks for gold while the red request is still being made. Gold wins
    // over red, so red's callback adds 9401 as the fifth code and gold's adds -1 as the sixth.
    EXPECT_EQ(std::vector(codes.end() - 2, codes.end()), (std::vector{9401, -1}));
    EXPECT_EQ(view.GetDieAsset()->Data(), gold);
    view.SetData(static_cast<const DDice*>(nullptr), dice, Note());
    EXPECT_EQ(codes.back(), 9403);
}

TEST_F(LooksTest, ViewsTakeTurns)
{
    std::vector<Image3D*> views;
    for (const char* name : {"a", "b", "c"}) {
        views.push_back(&NewView(name));
        views.back()->SetCustom(Image3D::Camera3DSetting::StandardDice);
    }
    Loop::RunFor(0.2);
    std::vector<int> drawn(3);
    for (int frame = 0; frame < 120; ++frame) {
        Loop::Step(1.0 / 240);
        for (int i = 0; i < 3; ++i) drawn[i] += views[i]->GetCamera()->IsEnabled();
    }
    // One camera at a time would give each of the three views 120 / 3 = 40 frames; 12 either way
    // is allowed.
    for (int count : drawn) EXPECT_NEAR(count, 40, 12);
    EXPECT_EQ(views[1]->Container()->Position(), glm::vec3(-24000, -25000, 5000));

    views[0]->Place().SetAnchoredPosition({-1500, 0});
    Loop::RunFor(0.1);
    EXPECT_FALSE(views[0]->GetCamera()->IsEnabled()) << "out of sight";
    views[0]->Self().Destroy();
    Loop::Step(0.1);
    views[2]->SetCustom(Image3D::Camera3DSetting::StandardDice);
    // With the first view destroyed, the second moves up from x = -24000 to -25000, the next place
    // being 1000 further on.
    EXPECT_EQ(views[1]->Container()->Position(), glm::vec3(-25000, -25000, 5000));
}

TEST_F(LooksTest, EmotePlaysItsPicturesAndStops)
{
    Object& element = Object::New("emote", &Object::New("canvas").Add<Canvas>().Self());
    Image& image = element.Add<Image>();
    SpriteSheetImage& emote = element.Add<SpriteSheetImage>();
    Texture sheet({30, 10});
    std::vector<std::unique_ptr<Sprite>> sprites;
    EmoteAsset::Frames frames;
    for (int i = 0; i < 3; ++i) {
        sprites.push_back(std::make_unique<Sprite>(std::to_string(i), sheet, glm::vec2(10 * i, 0), glm::vec2(10)));
        frames.emplace_back(sprites.back().get());
    }
    // Ten pictures a second and two rounds of three take 0.6 seconds. After 0.15 the second
    // picture shows, after 0.45 the second round runs, and after 0.95 it has stopped on the last
    // picture.
    emote.Initialize(frames, 10, 2, nullptr);
    EXPECT_EQ(image.GetSprite(), sprites[0].get());
    Loop::RunFor(0.15);
    EXPECT_EQ(image.GetSprite(), sprites[1].get());
    Loop::RunFor(0.3);
    EXPECT_TRUE(emote.IsPlaying()) << "the second round";
    Loop::RunFor(0.5);
    EXPECT_FALSE(emote.IsPlaying());
    EXPECT_EQ(image.GetSprite(), sprites[2].get());
    emote.Clear();
    EXPECT_EQ(image.Alpha(), 0);
}

TEST_F(LooksTest, PackedPicturesComeAndGoWithTheirElement)
{
    Object& canvas = Object::New("canvas").Add<Canvas>().Self();
    Object& element = Object::New("icon", &canvas);
    Image& image = element.Add<Image>();
    element.Add<ResourceSpriteLoader>().SetResource("Credits_TeamIcon");
    element.SetActive(false);
    element.SetActive(true);
    EXPECT_EQ(image.Alpha(), 0);
    WaitFor([&] { return image.Alpha() > 0; });
    Loop::RunFor(0.4);
    EXPECT_EQ(image.Alpha(), 1);
    element.SetActive(false);
    element.SetActive(true);
    // Switched on and off again within one step, the element is inactive when its picture arrives,
    // and the picture must stay invisible.
    element.SetActive(false);
    Loop::RunFor(0.4);
    EXPECT_EQ(image.Alpha(), 0) << "the late answer is passed by";
    element.Get<ResourceSpriteLoader>()->SetResource("Pictures/help_world"); // a file without a row
    element.SetActive(true);
    WaitFor([&] { return image.Alpha() > 0; });
}

TEST_F(LooksTest, SelectionFallsBackToTheDefaults)
{
    AvatarData unknown("", "", "", "", "");
    EXPECT_FALSE(unknown.IsInGame());
    EXPECT_EQ(&unknown.Avatar(), GameData::avatars().AVATAR22MYSTERY());
    EXPECT_EQ(&unknown.Color(), GameData::playerColor().color_red());
    EXPECT_EQ(&unknown.Dice(), GameData::dice().dice_classicDefault_base_red());
    EXPECT_EQ(&AvatarData().Avatar(), GameData::avatars().AVATAR1MFR());
    EXPECT_TRUE(AvatarData("", "color_blue", "", "", "", 3).IsInGame());
}
