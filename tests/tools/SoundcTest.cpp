#include "engine/Sound.h"
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <unistd.h>

namespace {
namespace fs = std::filesystem;

class SoundcTest : public testing::Test {
protected:
    const fs::path folder = fs::temp_directory_path() / ("soundc-test-" + std::to_string(getpid()));

    void SetUp() override { fs::create_directories(folder); }
    void TearDown() override { fs::remove_all(folder); }

    std::string Write(const char* name, const std::string& text) const
    {
        std::ofstream(folder / name) << text;
        return (folder / name).string();
    }
    // What the tool says, without the folder.
    std::string Run(const std::string& options) const
    {
        FILE* output = popen((BUILD_DIR "/tools/soundc/soundc " + options + " 2>&1").c_str(), "r");
        std::string said;
        for (int letter; (letter = std::fgetc(output)) != EOF;) said += char(letter);
        pclose(output);
        for (size_t place; (place = said.find(folder.string() + "/")) != said.npos;)
            said.erase(place, folder.string().size() + 1);
        return said;
    }
    std::string Render(const std::string& recipes) const
    {
        const std::string materials = Write("materials.toml", "[layer.wood]\nwave = \"body\"\nmodes = \"1 0 1\"\n");
        return Run("render " + materials + " " + Write("sounds.toml", recipes) + " " + folder.string());
    }
    std::string Bytes(const char* name) const
    {
        std::ifstream file(folder / name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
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
    EXPECT_NE(Bytes("bang_1.flac"), Bytes("bang_2.flac"));
    EXPECT_EQ(Render(recipe), "");
    EXPECT_EQ(Bytes("click.flac"), click);

    Sound sound((folder / "click.flac").string());
    EXPECT_GT(sound.Length(), 0.05);
    EXPECT_LT(sound.Length(), 0.7);
    EXPECT_EQ(sound.Data()->back(), 0) << "it ends without a click";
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
    EXPECT_DOUBLE_EQ(loop.Length(), 4);
    const auto& samples = *loop.Data();
    auto at = [&](std::size_t frame) { return double(samples[frame % (samples.size() / 2) * 2]); };
    const std::size_t end = samples.size() / 2;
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
        {"[sound.a]\nlouder = 3", "sounds.toml:2: a sound has no \"louder\"\n"},
        {"[sound.a]\nlayers = [{ like = \"iron\" }]", "sounds.toml:2: there is no such layer to be like\n"},
        {"[sound.a]\nchords = \"Xm\"\nlayers = [{ notes = \"1\" }]", "sounds.toml:1: a: \"Xm\" is no chord\n"},
    };
    for (const auto& one : cases) EXPECT_EQ(Render(one.recipe), one.told);
}

TEST_F(SoundcTest, ComparesCuesWithRecipes)
{
    const std::string cues =
        Write("audio.toml", "[rows]\none = [\"click\", 1]\ntwo = [[\"bang_1\", \"gone\"], [1, 1]]\n");
    const std::string recipes = Write("sounds.toml", "[sound.click]\n[sound.bang]\nvariants = 1\n[sound.spare]\n");
    EXPECT_EQ(Run("check " + cues + " " + recipes), "art/sounds: no recipe for \"gone\", which a sound cue plays\n"
                                                    "art/sounds: no sound cue plays \"spare\"\n\n");
}
