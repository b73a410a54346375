/*
 * Plays effects and music without a device and checks the pool of effects and the fading of music.
 * SetUp empties the preferences before Sfx::Init, so stored volumes don't carry over, and
 * Loop::RunFor lets the time pass in which sounds end and levels move. Music levels combine the
 * volume of the piece with the general one.
 */
#include "core/sound/Sfx.h"
#include "core/settings/CachedPrefs.h"
#include "engine/base/Clock.h"
#include "engine/scene/Loop.h"
#include <gtest/gtest.h>

namespace {
// Without a device: sounds last by the stepped clock.
class SfxTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        SoundMixer::Init();
        Sfx::Init();
        Loop::Step(0.1);
    }
    void TearDown() override
    {
        Sfx::Init();
        Loop::Reset();
    }
    static Sound::Samples Tone(double seconds) { return Sound::Samples(std::size_t(seconds * Sound::rate) * 2, 8000); }
};
} // namespace

TEST_F(SfxTest, EffectsComeFromAPool)
{
    Sound sound(Tone(2));
    SfxInstance* first = Sfx::Play(sound, 0.5f, 0.5);
    ASSERT_TRUE(first);
    for (int i = 1; i < 24; ++i) EXPECT_TRUE(Sfx::Play(sound));
    EXPECT_FALSE(Sfx::Play(sound)) << "the 25th";
    EXPECT_FLOAT_EQ(first->volume(), 0.5f);
    Sfx::SetVolumeSfx(0.1f);
    EXPECT_FLOAT_EQ(first->volume(), 0.5f) << "what plays already stays as it is";

    // Stopping the scaled clock must not hold up the pool. The effects go back after 2 x 1.2 = 2.4
    // s; the first began 0.5 s late and stays until 2.9 s, so it is the one left at 2.6 s.
    Clock::SetScale(0); // real time counts
    Loop::RunFor(2.6);
    EXPECT_EQ(Sfx::pool().items().size(), 1u) << "2 s x 1.2, and the delay of the first";
    Loop::RunFor(0.4);
    EXPECT_EQ(Sfx::pool().items().size(), 0u);

    first = Sfx::Play(sound);
    EXPECT_FLOAT_EQ(first->volume(), 0.1f);
    int number = first->Number();
    first->Stop();
    SfxInstance* next = nullptr;
    while (next != first) next = Sfx::Play(sound); // lent out again
    // The same object gets a new number each time it is lent, which tells the earlier lending from
    // this one.
    EXPECT_NE(next->Number(), number);
    Loop::RunFor(2.3); // the end of the stopped one doesn't touch it
    EXPECT_EQ(Sfx::pool().items().size(),
              std::size_t(std::count_if(Sfx::pool().items().begin(), Sfx::pool().items().end(),
                                        [](const auto& one) { return one->volume() > 0; })));
    EXPECT_FALSE(Sfx::pool().items().empty());
}

TEST_F(SfxTest, MusicFadesIntoEachOther)
{
    Sound a(Tone(3)), b(Tone(3));
    Sfx::PlayMusic(a, true, 0.8f);
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0.8f);
    // A piece played at 0.8 under a general volume of 0.5 sounds at 0.4, without a fade.
    Sfx::SetVolumeMusic(0.5f);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0.4f) << "at once";

    Sfx::PlayMusic(b, true, 1);
    // After 0.3 s the fade is still under way, so both pieces can be heard.
    Loop::RunFor(0.3);
    EXPECT_GT(Sfx::MusicLevel(a), 0);
    EXPECT_GT(Sfx::MusicLevel(b), 0);
    Sfx::PlayMusic(a, true, 0.8f); // back before it was gone
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0.4f);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(b), 0);
    EXPECT_EQ(Sfx::CurrentMusic(), &a);

    Sfx::PlayMusic(b, true, 1);
    Loop::RunFor(0.1);
    Sfx::SetVolumeMusic(0.25f);
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(b), 0.25f) << "a change during the fade holds";
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0) << "what was replaced has stopped";
}

TEST_F(SfxTest, MusicSinksForAWhile)
{
    Sound music(Tone(9));
    Sfx::PlayMusic(music);
    Loop::RunFor(1);
    Sfx::SinkMusic(1);
    Loop::RunFor(0.5);
    // Sinking leaves 0.4 of the volume, so halving the volume makes 0.2. Two more seconds go past
    // the end of the sinking, and the full 0.5 is back.
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(music), 0.4f);
    Sfx::SetVolumeMusic(0.5f);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(music), 0.2f);
    Loop::RunFor(2);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(music), 0.5f);
}

TEST_F(SfxTest, MusicAskedForTwiceInAFrameGoesOn)
{
    Sound a(Tone(3)), b(Tone(3));
    Sfx::PlayMusic(a, true, 1);
    Loop::RunFor(1);
    // Both calls fall into one frame, before a fade could start. The piece that was playing has to
    // go on.
    Sfx::PlayMusic(b, true, 1);
    Sfx::PlayMusic(a, true, 1);
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 1);
    Sfx::StopMusic(a);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0);

    // A volume set while nothing plays counts for the next piece.
    Sfx::SetVolumeMusic(0.2f); // in the silence
    Sfx::PlayMusic(a, true, 1);
    Loop::RunFor(1);
    EXPECT_FLOAT_EQ(Sfx::MusicLevel(a), 0.2f);
}
