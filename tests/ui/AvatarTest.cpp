/*
 * Checks what avatars, heads and thumbnails show when figures load late or are replaced. SlowHost
 * takes the place of the asset host and keeps its answers until a test calls Arrive, while
 * Loop::RunFor lets the time of the animations pass. So a test can put a second request, an unload
 * or half a second of animation between asking for a figure and getting it.
 */
#include "ui/looks/Avatar.h"
#include "Folders.h"
#include "assets/AssetComponents.h"
#include "assets/AssetHost.h"
#include "assets/AvatarAssets.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Skeleton.h"
#include "engine/drawing/Graphics.h"
#include "ui/elements/UIExtension.h"
#include "ui/looks/AssetThumbnail.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/UIComponents.h"

// Figures arrive when the test lets them.
class SlowHost final : public AssetHost {
public:
    std::shared_ptr<void> LoadAvatar(std::string_view address, std::function<void(const AvatarAssets*)> loaded) override
    {
        // One figure, read once, answers for whatever address is asked, so the tests tell avatars
        // apart by their rows and not by the picture.
        static const AvatarAssets figure(SkeletonData::Load(BuildFolder() + "/assets/avatars/avatar.xml",
                                                            BuildFolder() + "/assets/avatars/avatar_22_mystery.svg"));
        waiting.push_back([loaded] { loaded(&figure); });
        // There is no handle to let go of: the answer comes even after an unload, and the view
        // itself must turn it down.
        return nullptr;
    }
    void Arrive()
    {
        // The list is emptied first, so a figure asked for by one of the answers waits for the
        // next Arrive and doesn't change the list under this loop.
        for (const auto& answer : std::exchange(waiting, {})) answer();
    }
    std::vector<std::function<void()>> waiting;
};

class AvatarTest : public InterfaceFixture {
protected:
    using Type = DAvatar::AvatarAnimationType;

    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
        RegisterAssetComponents();
        RegisterUIComponents();
        GameData::FindReferences();
        for (const DAvatar* avatar : GameData::avatars()) avatar->InitAnimationClips();
        DataHost::Set(&host);
    }
    void TearDown() override
    {
        Loop::Reset();
        // The host is a member of the test, so the pointer to it must be gone before the test is.
        DataHost::Set(nullptr);
        InterfaceFixture::TearDown();
    }
    SlowHost host;
    // Looked up when the test is constructed, thus before SetUp.
    const DAvatar &french = *GameData::avatars().AVATAR1MFR(), &mystery = *GameData::avatars().AVATAR22MYSTERY();
};

TEST_F(AvatarTest, ShowsTheLastOneAskedFor)
{
    Object& canvas = Build("<Canvas><AvatarView name='avatar'/></Canvas>");
    AvatarSkeleton& figure = *canvas.Find("avatar")->Get<Avatar>()->SkeletonView();
    std::string answers;
    figure.Initialize(&french, Type::popup, 42, [&] { answers += "first "; });
    figure.Initialize(&mystery, Type::popup, 42, [&] { answers += "second "; });
    // Both answers come, but the first request was overtaken and its callback must stay silent.
    host.Arrive();
    EXPECT_EQ(answers, "second ");
    EXPECT_EQ(figure.Avatar(), &mystery);
    EXPECT_TRUE(figure.MysteryLabel()->Self().IsActive());
    EXPECT_EQ(figure.CurrentAnimation(), "popup");

    Loop::RunFor(1);
    EXPECT_EQ(figure.CurrentAnimation(), "idle") << "after it has come up";
    figure.PlayRandomAnimation(Type::talk, true); // it can't
    EXPECT_EQ(figure.CurrentAnimation(), "idle");

    figure.Initialize(&french, Type::idle, 42);
    figure.Unload();
    host.Arrive();
    EXPECT_FALSE(figure.Skeleton()->Data()) << "it came after it was let go";
}

TEST_F(AvatarTest, StandsWhereItsRowPutsIt)
{
    DAvatar row;
    row.id = "tall";
    row.scale = 0.5f;
    row.avatarOffset = {11, -22};
    AvatarSkeleton& figure =
        *Build("<Canvas><AvatarView name='avatar'/></Canvas>").Find("avatar")->Get<Avatar>()->SkeletonView();
    const glm::vec2 rest = UIExtension::GetPosition(*figure.Skeleton());
    // At 110 the row's scale of 0.5 gives 55 and the offset counts once; at 220 they become 110
    // and (22, -44). Back at 110 the first values must return, which they wouldn't if offsets
    // added up.
    for (float scale : {110, 220, 110}) { // from its first place every time
        figure.Initialize(&row, Type::none, scale);
        host.Arrive();
        const float share = scale / 110;
        EXPECT_EQ(UIExtension::GetScale(*figure.Skeleton()), glm::vec3(55 * share, 55 * share, 1));
        EXPECT_EQ(UIExtension::GetPosition(*figure.Skeleton()) - rest, glm::vec2(11, -22) * share);
    }
}

// In lists the next one in the same place may be another player with the same face.
TEST_F(AvatarTest, AHeadTakesTheColorOfEachPlayer)
{
    Object& canvas = Build("<Canvas><HeadshotView name='head'/></Canvas>");
    AvatarHeadshot& head = *canvas.Find("head")->Get<AvatarHeadshot>();
    for (const DPlayerColor* color : {GameData::playerColor().color_red(), GameData::playerColor().color_green()}) {
        // The avatar is the same both times, so a head that skipped an unchanged avatar would stay
        // red.
        head.SetData(french.id, color->id);
        EXPECT_EQ(head.Self().Get<Graphic>()->Color(), color->ui) << color->id;
    }
}

TEST_F(AvatarTest, GoesBeforeTheNextOneComes)
{
    AvatarCharacter& character =
        *Build("<Canvas><CharacterView name='character'/></Canvas>").Find("character")->Get<AvatarCharacter>();
    AvatarSkeleton& figure = *character.SkeletonView();
    int gone = 0;
    character.PopdownAndUnload([&] { ++gone; });
    EXPECT_EQ(gone, 1) << "nobody was there";

    character.Initialize(&french, Type::idle, glm::vec4(1), true);
    character.Initialize(&mystery, Type::idle, glm::vec4(1), true); // the first one never came: no need to wait
    host.Arrive();
    EXPECT_EQ(figure.Avatar(), &mystery);
    // Idle was asked for, but the figure comes up first.
    EXPECT_EQ(figure.CurrentAnimation(), "popup");

    character.Initialize(&french, Type::victory, glm::vec4(1), true);
    // The old figure has to go down before the next one is even asked of the host, so nothing is
    // waiting yet.
    EXPECT_EQ(figure.CurrentAnimation(), "popdown");
    EXPECT_TRUE(host.waiting.empty());
    Loop::RunFor(0.5);
    host.Arrive();
    EXPECT_EQ(figure.Avatar(), &french);
    EXPECT_EQ(figure.CurrentAnimation(), "popup");

    character.PopdownAndUnload([&] { ++gone; });
    // Asked for while the old figure is going: the callback is still called, but the unload
    // mustn't take the new one with it.
    character.Initialize(&mystery, Type::idle, glm::vec4(1), true); // and stays
    Loop::RunFor(0.5);
    host.Arrive();
    EXPECT_EQ(gone, 2);
    EXPECT_EQ(character.Data(), &mystery);
    character.PopdownAndUnload([&] { ++gone; });
    Loop::RunFor(0.5);
    EXPECT_EQ(gone, 3);
    EXPECT_FALSE(figure.Skeleton()->Data());
}

TEST_F(AvatarTest, ThumbnailsSayHowTheyLoaded)
{
    AssetThumbnail& thumbnail =
        *Build("<Canvas><ThumbnailView name='thing'/></Canvas>").Find("thing")->Get<AssetThumbnail>();
    std::string told;
    thumbnail.OnAssetLoaded.Add(thumbnail, [&](bool success) { told += success ? "yes " : "no "; });
    auto show = [&](const DContent* row) {
        thumbnail.Initialize(row);
        thumbnail.ForceThumbnailPreview();
    };
    thumbnail.SetGreyscale(true); // before there is anything to grey
    show(GameData::playerColor().color_red());
    EXPECT_EQ(thumbnail.Self().Find("stage/color")->Get<Graphic>()->Grey(), 1);
    show(&french);
    show(nullptr); // shows nothing, and says nothing
    // Nothing calls Arrive here, so the avatar's thumbnail doesn't wait for a figure from the
    // host.
    EXPECT_EQ(told, "yes yes ");
    thumbnail.Unload();
}
