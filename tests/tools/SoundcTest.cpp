/*
 * Runs the sound compiler soundc and checks its flac files by their samples and its messages word
 * for word. Render writes the recipes beside a fixed material named wood and lets the tool put the
 * sounds into the test's folder, from where Sound or Bytes reads them back. The samples hold two
 * channels in turn, so the tests that walk through them step by two and look at the first.
 */
#include "ToolTest.h"
#include "engine/base/SafeFile.h"
#include "engine/sound/Sound.h"
#include <cmath>

namespace {
class SoundcTest : public ToolTest {
protected:
    std::string Render(const std::string& recipes) const
    {
        const std::string materials = Write("materials.toml", "[layer.wood]\nwave = \"body\"\nmodes = \"1 0 1\"\n");
        return Run("soundc", "render", materials, Write("sounds.toml", recipes), folder);
    }
    std::string Bytes(const char* name) const { return SafeFile::Read(folder / name).value(); }
};
} // namespace

TEST_F(SoundcTest, RendersTheSameSoundEveryTime)
{
    const char* recipe = R"([sound.click]
layers = [{ like = "wood", pitch = "A4", decay = 0.1 }, { wave = "noise", decay = [0.01, 0.02] }]
[sound.bang]
variants = 2
layers = [{ wave = "noise", decay = [0.1, 0.2] }]
)";
    EXPECT_EQ(Render(recipe), "");
    const std::string click = Bytes("click.flac");
    // Variants of one recipe get noise of their own, while a second run must repeat a sound to the
    // byte.
    EXPECT_NE(Bytes("bang_1.flac"), Bytes("bang_2.flac"));
    EXPECT_EQ(Render(recipe), "");
    EXPECT_EQ(Bytes("click.flac"), click);

    Sound sound((folder / "click.flac").string());
    EXPECT_GT(sound.Length(), 0.05);
    EXPECT_LT(sound.Length(), 0.7);
    EXPECT_EQ(sound.Data()->back(), 0) << "it ends without a click";
}

TEST_F(SoundcTest, DiceBounceLowerUntilTheyLieStill)
{
    EXPECT_EQ(Render(R"([sound.dice]
dice = 2
thrownAt = 0.1
roomLevel = -90
layers = [{ like = "wood", pitch = 2000, decay = 0.004, thrown = true }]
)"),
              "");
    Sound sound((folder / "dice.flac").string());
    const auto& samples = *sound.Data();
    std::vector<int> touches; // how loud each is
    std::size_t first = 0, last = 0;
    // A loud frame more than 100 frames after the last one opens a new touch. Loud frames 4800,
    // 4840 and 5000 make two touches, since 40 is within the limit and 160 isn't.
    for (std::size_t i = 0; i < samples.size(); i += 2) {
        const int loud = std::abs(samples[i]);
        if (loud < 200) continue;
        // Must come before push_back, while touches is still empty.
        if (touches.empty()) first = i / 2;
        if (touches.empty() || i / 2 - last > 100) touches.push_back(0);
        touches.back() = std::max(touches.back(), loud);
        last = i / 2;
    }
    EXPECT_NEAR(double(first) / Sound::rate, 0.1, 0.002);
    ASSERT_GT(touches.size(), 8u);
    EXPECT_GT(touches.front(), 4 * touches.back());
}

TEST_F(SoundcTest, LoopsGoOnWhereTheyBegin)
{
    EXPECT_EQ(Render(R"([sound.loop]
tempo = 120
chords = "C | F/A"
layers = [{ notes = "b . 13 .", low = "C4", sustained = true, decay = 0.9, attack = 0.05 }]
)"),
              "");
    Sound loop((folder / "loop.flac").string());
    // Two bars of four beats at 120 a minute take 4 seconds; a tail kept behind them would make
    // the loop longer.
    EXPECT_DOUBLE_EQ(loop.Length(), 4);
    const auto& samples = *loop.Data();
    // Wraps round, so at(end) is the first frame again.
    auto at = [&](std::size_t frame) { return double(samples[frame % (samples.size() / 2) * 2]); };
    const std::size_t end = samples.size() / 2;
    // Carries on the line of the last two frames: after 1000 and 1100 comes 1200, and the first
    // frame must lie within 400 of it. Silence at the end could pass as well, hence the check that
    // follows.
    const double expected = 2 * at(end - 1) - at(end - 2);
    EXPECT_NEAR(at(end), expected, 400) << "the line goes on";
    EXPECT_GT(std::fabs(at(end - 100)) + std::fabs(at(end - 50)) + std::fabs(at(end - 20)), 100) << "it sounds there";
}

TEST_F(SoundcTest, TellsWhatIsWrong)
{
    const struct {
        const char *recipe, *told;
    } cases[] = {
        {"[sound.a]\nlayers = [{ wave = \"sinus\" }]", "sounds.toml:2: there is no wave \"sinus\"\n"},
        {"[sound.a]\nlayers = [{ pitch = \"H4\" }]", "sounds.toml:2: \"H4\" is no number\n"},
        {"[sound.a]\nlayers = [{ thrown = true }]", "sounds.toml:1: a has no dice to throw\n"},
        {"[sound.a]\nlouder = 3", "sounds.toml:2: a sound has no \"louder\"\n"},
        {"[sound.a]\nlayers = [{ like = \"iron\" }]", "sounds.toml:2: there is no such layer to be like\n"},
        {"[sound.a]\nchords = \"Xm\"\nlayers = [{ notes = \"1\" }]", "sounds.toml:1: a: \"Xm\" is no chord\n"},
    };
    // Answers are compared whole, so one fault must bring one message and no more.
    for (const auto& one : cases) EXPECT_EQ(Render(one.recipe), one.told);
}

TEST_F(SoundcTest, ComparesCuesWithRecipes)
{
    // A recipe with variants = 1 still counts as bang_1, so that cue isn't reported.
    const std::string cues =
        Write("audio.toml", "[rows]\none = [\"click\", 1]\ntwo = [[\"bang_1\", \"gone\"], [1, 1]]\n");
    const std::string recipes = Write("sounds.toml", "[sound.click]\n[sound.bang]\nvariants = 1\n[sound.spare]\n");
    EXPECT_EQ(Run("soundc", "check", cues, recipes), "art/sounds: no recipe for \"gone\", which a sound cue plays\n"
                                                     "art/sounds: no sound cue plays \"spare\"\n\n");
}
