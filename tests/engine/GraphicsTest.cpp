/*
 * Checks materials, meshes, sprites and the animating components by stepping the loop and reading
 * their state back, never by looking at pixels on a screen. Tests of components with a rectangle
 * build a layout through InterfaceFixture; the others make bare objects. As the fixture compares
 * the log at the end, a test that provokes a line has to declare it. The last two suites need
 * neither loop nor canvas: they check the command line and the decoding of pictures.
 */
#include "engine/drawing/Graphics.h"
#include "InterfaceFixture.h"
#include "engine/base/Clock.h"
#include "engine/base/CommandLine.h"
#include "engine/base/SafeFile.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Particles.h"
#include "engine/canvas/Shapes.h"
#include "engine/canvas/Skeleton.h"
#include "engine/canvas/SpriteSheet.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Library.h"
#include <thread>
#include <unistd.h>

// What of the drawing works without a picture.
namespace {
class GraphicsTest : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
    }
    // Animation::Load wants a path, so the text goes through a temporary file. The stream is a
    // temporary too and is closed at the end of its statement, before the file is read. The
    // process number keeps tests that run side by side apart.
    Animation Read(const std::string& text)
    {
        const std::string path = testing::TempDir() + "animation" + std::to_string(getpid()) + ".xml";
        std::ofstream(path) << text;
        Animation animation = Animation::Load(path);
        std::remove(path.c_str());
        return animation;
    }
};
} // namespace

TEST_F(GraphicsTest, MaterialsDifferWhereTheyShould)
{
    std::unique_ptr<Mesh> mesh = Shapes::Plane({1, 1});
    Material shared("solid");
    shared.SetColor("_Color", {1, 0, 0, 1});
    MeshRenderer& one = Object::New("one").Add<MeshRenderer>();
    one.SetMesh(mesh.get());
    one.SetMaterial(&shared);
    // An override belongs to the renderer alone and leaves the material it shares untouched.
    one.Overrides().SetFloat("_Gloss", 0.5f);
    EXPECT_FALSE(shared.Has("_Gloss"));

    MeshRenderer& own = *one.Self().Clone(nullptr).Get<MeshRenderer>();
    EXPECT_EQ(own.GetMaterial(), &shared);
    // Until this call the clone uses the same shared material. OwnMaterial gives it one of its
    // own, and later calls return that same one, so color and keyword both land there.
    own.OwnMaterial().SetColor("_Color", {0, 1, 0, 1});
    own.OwnMaterial().SetKeyword("PICTURE_ON_COLOR", true);
    EXPECT_EQ(shared.Color("_Color"), glm::vec4(1, 0, 0, 1));
    EXPECT_FALSE(shared.HasKeyword("PICTURE_ON_COLOR"));

    // Cloning a renderer that has its own material must copy the material too, with its values, or
    // changing one would recolor the other. The overrides travel along through both clones.
    MeshRenderer& copy = *own.Self().Clone(nullptr).Get<MeshRenderer>();
    EXPECT_NE(copy.GetMaterial(), own.GetMaterial()) << "a copy's own material is its own";
    EXPECT_EQ(copy.GetMaterial()->Color("_Color"), glm::vec4(0, 1, 0, 1));
    EXPECT_EQ(copy.Overrides().Float("_Gloss"), 0.5f);
}

TEST_F(GraphicsTest, MeshesGiveBackTheirColorsAndBounds)
{
    std::unique_ptr<Mesh> mesh = Shapes::Plane({4, 2});
    mesh->SetColor({0.1f, 0.2f, 0.3f, 0.4f});
    ASSERT_EQ(mesh->Colors().size(), 4u);
    EXPECT_EQ(mesh->Colors()[3], glm::vec4(0.1f, 0.2f, 0.3f, 0.4f));
    // The plane has 4 corners, so 3 is the highest valid index.
    EXPECT_THROW(mesh->SetTriangles({0, 1, 4}), std::out_of_range);

    MeshRenderer& renderer = Object::New("one").Add<MeshRenderer>();
    renderer.SetMesh(mesh.get());
    renderer.Self().SetPosition({10, 0, 0});
    renderer.Self().SetLocalEuler({0, 90, 0});
    Bounds bounds = renderer.GetBounds();
    // The plane lies flat, 4 wide in x and 2 deep in z. Turned by 90 degrees about y the two
    // change places: x spans 10 - 1 to 10 + 1 and z spans -2 to 2.
    EXPECT_LT(glm::distance(bounds.low, {9, 0, -2}) + glm::distance(bounds.high, {11, 0, 2}), 1e-5f);
}

TEST_F(GraphicsTest, SpritesAreRenderedAtTheSizeShown)
{
    Sprite& star = *Library::Get<Sprite>("star");
    // Asks again until the size is final, stepping the loop between the questions and sleeping to
    // leave time for the rendering in the background. It gives up after 60000 rounds, at least two
    // minutes. The result is the size in pixels of the part that is used, as a texture may be
    // larger than the sprite.
    auto ask = [&](float size) {
        Sprite::Cut cut;
        for (int i = 0; i < 60000 && !(cut = star.At({size, size})).isFinal; ++i) {
            Loop::Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return (cut.uvHigh - cut.uvLow) * glm::vec2(cut.texture->Size());
    };
    EXPECT_EQ(star.At({100, 100}).texture, nullptr) << "rendered in the background";
    EXPECT_EQ(ask(100), glm::vec2(100));
    Sprite::Cut growing = star.At({150, 150});
    EXPECT_FALSE(growing.isFinal);
    EXPECT_NE(growing.texture, nullptr) << "meanwhile the nearest size does";
    EXPECT_EQ(ask(150), glm::vec2(150));
    EXPECT_EQ(Library::Get<Sprite>("no such one"), nullptr);
    // The missing sprite is logged, so that line is taken over as expected for the check in
    // TearDown. The count below makes sure that nothing else was logged.
    expectedLines = lines;
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(GraphicsTest, AnimatorPlaysClipsAndCallsAtMarks)
{
    Animation animation = Read(R"(<animation starts="turn">
        <clip name="turn" length="2" loops="true"><track moves="turn">0 0  2 90</track><mark at="1" name="half"/></clip>
        <clip name="open" length="1"><track element="lid" moves="y">0 0  1 10</track><mark at="1" name="open"/></clip>
        <clip name="closed" length="1"><track element="lid" moves="active">0 0</track></clip>
        <trigger name="restart" plays="turn"/>
        <flag name="isOpen" plays="open" else="closed"/>
    </animation>)");
    Object& chest = Object::New("chest");
    Object& lid = Object::New("lid", &chest);
    Animator& animator = chest.Add<Animator>();
    animator.SetAnimation(&animation);
    animator.Marked.Add(animator, [&](const std::string& name) { told += name + " "; });
    animator.Ended.Add(animator, [&] { told += "ended "; });

    // The second argument is a share of the clip: a quarter of 2 s is 0.5 s.
    animator.Play("turn", 0.25f);
    EXPECT_FLOAT_EQ(animator.Time(), 0.5f);
    float start = chest.LocalEuler().z;
    EXPECT_GT(start, 0) << "seen at once";
    Loop::RunFor(2.6);
    // From 0.5 the clip runs on to 3.1 s and passes its mark at 1 and again at 3. A looping clip
    // doesn't report an end.
    EXPECT_EQ(told, "half half ");

    animator.SetFlag("isOpen", true);
    // Setting a flag to the value it has must not start the clip anew. The mark at 1 lies exactly
    // on the end of the clip and still has to come, before Ended.
    animator.SetFlag("isOpen", true);
    Loop::RunFor(1.1);
    EXPECT_EQ(told, "half half open ended ");
    EXPECT_FLOAT_EQ(lid.LocalPosition().y, 10);
    animator.SetFlag("isOpen", false);
    EXPECT_FALSE(lid.IsActive());

    animator.SetTrigger("restart");
    animator.Pause();
    Loop::RunFor(1);
    EXPECT_EQ(animator.Time(), 0);
    // Jumps from 0 over the mark at 1, then plays to 1.9, short of the next one.
    animator.SetTime(1.5f);
    animator.Play();
    Loop::RunFor(0.4);
    EXPECT_EQ(told, "half half open ended ") << "a time that is set passes no marks";
    EXPECT_THROW(Read("<animation><clip name='a' length='1'><track moves='nothing'/></clip></animation>"),
                 std::runtime_error);
}

TEST_F(GraphicsTest, WhatRollsComesToRestAsItShouldWhateverTheFrames)
{
    Animation animation = Read(R"(<animation><clip name="roll" length="0.7">
        <track moves="turn-x">0 -540  0.45 -40  0.7 0</track>
        <track moves="turn-y">0 200  0.5 -12  0.7 0</track>
    </clip></animation>)");
    for (int frames : {1, 3, 7, 20, 43}) {
        Object& die = Object::New("die");
        Animator& animator = die.Add<Animator>();
        animator.SetAnimation(&animation);
        animator.Play("roll");
        for (int i = 0; i < frames; ++i) {
            // The steps add up to 0.8 s however many there are, a little more than the clip's 0.7,
            // so the die must have come to rest each time.
            Loop::Step(0.8 / frames);
            Loop::Step(0); // a picture is taken
        }
        // w is the cosine of half the angle, so 1 means not turned. A quaternion and its negative
        // are the same rotation, hence the absolute value.
        EXPECT_NEAR(std::abs(die.LocalRotation().w), 1, 1e-4) << frames;
        die.Destroy();
    }
}

TEST_F(GraphicsTest, SkeletonQueuesClips)
{
    Skeleton& hand = Object::New("hand", &Build("<Canvas/>")).Add<Skeleton>();
    hand.SetData(Library::Get<SkeletonData>("guide"));
    hand.Ended.Add(hand, [&](const std::string& clip) { told += clip + " "; });
    EXPECT_FLOAT_EQ(float(hand.Length("popup") + hand.Length("idle")), 4.5f);
    EXPECT_EQ(hand.Length("none"), 0);

    // popup and idle last 4.5 s together, so with the delay of 0.2 idle ends its first round at
    // 4.7. The checks stand at 0.65, 0.75 and 4.8 s, close around the changes.
    hand.Queue("popup", false, 0.2);
    hand.Queue("idle", true);
    hand.Queue("popdown", false);
    Loop::RunFor(0.65);
    EXPECT_EQ(hand.Clip(), "popup") << "it began 0.2 s late";
    Loop::RunFor(0.1);
    EXPECT_EQ(hand.Clip(), "idle");
    Loop::RunFor(4.05);
    EXPECT_EQ(hand.Clip(), "popdown") << "a loop ends its round for the next one";
    Loop::RunFor(2);
    EXPECT_EQ(told, "popup idle popdown ");
    EXPECT_EQ(hand.Clip(), "popdown") << "the last pose stays";

    hand.Play("talk", true);
    Loop::RunFor(2.5);
    // With nothing queued behind it, a looping clip reports the end of each round.
    EXPECT_EQ(told, "popup idle popdown talk talk ");
    hand.SetData(nullptr);
    EXPECT_EQ(hand.Clip(), "");
}

TEST_F(GraphicsTest, SpriteSheetEndsOnItsLastFrame)
{
    Object& canvas = Build("<Canvas><Image name='emote' with='SpriteSheet'/></Canvas>");
    SpriteSheet& sheet = *canvas.Find("emote")->Get<SpriteSheet>();
    Image& image = *canvas.Find("emote")->Get<Image>();
    Sprite *first = Library::Get<Sprite>("heart"), *last = Library::Get<Sprite>("star");
    sheet.SetFrames({first, last});
    sheet.Ended.Add(sheet, [&] { told += "ended"; });
    // 10 frames a second, two rounds. Length is that of one round: 2 frames / 10 = 0.2 s.
    sheet.Play(10, 2);
    EXPECT_DOUBLE_EQ(sheet.Length(), 0.2);
    EXPECT_EQ(image.GetSprite(), first);
    Loop::Step(0.1);
    EXPECT_EQ(image.GetSprite(), last);
    Loop::Step(0.1);
    EXPECT_EQ(image.GetSprite(), first);
    Loop::Step(0.2);
    // At 0.4 s a third round would begin with the first frame; the sheet has to stop on the last
    // one instead.
    EXPECT_EQ(image.GetSprite(), last);
    EXPECT_EQ(told, "ended");
    EXPECT_FALSE(sheet.IsPlaying());
}

TEST_F(GraphicsTest, ParticlesComeAndGo)
{
    Object& canvas =
        Build("<Canvas><Particles name='dust' picture='star' rate='100' emits='false' burst='35' life='1'/></Canvas>");
    Particles& dust = *canvas.Find("dust")->Get<Particles>();
    // A burst works even while the steady flow is switched off.
    dust.Burst();
    EXPECT_EQ(dust.Count(), 35);
    dust.SetEmitting(true);
    Loop::RunFor(0.5);
    // The 35 of the burst and 0.5 s * 100 = 50 new ones.
    EXPECT_NEAR(dust.Count(), 85, 1);
    dust.SetEmitting(false);
    Loop::RunFor(0.6);
    // At 1.1 s the burst has outlived its 1 s, and so has what came in the first 0.1 s of the
    // flow: about 0.4 * 100 = 40 are left.
    EXPECT_NEAR(dust.Count(), 40, 12);
    Loop::RunFor(0.6);
    EXPECT_EQ(dust.Count(), 0);
}

TEST(CommandLineTest, ReadsOptionsAndKeepsOtherWords)
{
    const char* words[] = {"zorv", "--data", "/tmp/a b", "+add_friend", "Ana", "--windowless"};
    CommandLine::Read(6, words);
    EXPECT_EQ(CommandLine::After("--data"), "/tmp/a b");
    EXPECT_EQ(CommandLine::After("+add_friend"), "Ana");
    EXPECT_TRUE(CommandLine::Has("--windowless"));
    // An option at the end of the line and one that wasn't given both yield an empty string.
    EXPECT_EQ(CommandLine::After("--windowless") + CommandLine::After("--seed"), "");
    // In turn: an option nobody knows, one whose value is missing, a stray word, and a single
    // dash.
    const char* broken[][2] = {{"zorv", "--unknown"}, {"zorv", "--seed"}, {"zorv", "europe"}, {"zorv", "-x"}};
    for (auto& one : broken) EXPECT_THROW(CommandLine::Read(2, one), std::invalid_argument) << one[1];
}

// What others send can be a small file that unpacks to more than the memory holds.
TEST(SentPictureTest, OnlyPicturesOfASensibleSizeAreUnpacked)
{
    const std::string file = testing::TempDir() + "/picture.png";
    auto drawn = [&](int size) {
        Picture({size, size}).Save(file);
        return SafeFile::Read(file).value();
    };
    const std::string photo = SafeFile::Read(SourceFolder() + "/art/resources/Pictures/help_deploy.jpg").value();
    std::string huge = photo;
    // The frame header of a JPEG starts with FF C0, or FF C2 if it is progressive. After the
    // marker come two bytes of length and one of precision, so height and width stand at offset 5
    // with two bytes each.
    const std::size_t head = photo.find("\xFF\xC0") == photo.npos ? photo.find("\xFF\xC2") : photo.find("\xFF\xC0");
    // Claims 0x4001 = 16385 pixels each way while the file stays as small as it was, so only the
    // header can give it away.
    huge.replace(head + 5, 4, "\x40\x01\x40\x01");
    const std::pair<std::string, bool> rows[] = {{drawn(64), true}, {drawn(4100), false},           {photo, true},
                                                 {huge, false},     {photo.substr(0, head), false}, {"", false}};
    for (const auto& [text, isShown] : rows) EXPECT_EQ(Picture::Decode(text).size.x > 0, isShown) << text.size();
}
