/*
 * Plays sounds on the stepped clock without a device, then once through a device that writes to a
 * file. Sources keep their own position in a sound and may share one; a long sound brings its
 * samples later, while the loop steps. The tests therefore move time with Loop::RunFor, and sleep
 * in real time only where fetching or the device has to catch up.
 */
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Library.h"
#include "engine/scene/Loop.h"
#include "engine/sound/SoundSource.h"
#include <cmath>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>
#include <sndfile.h>
#include <thread>

namespace {
// Without a device: sounds last by the stepped clock.
class SoundTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        SoundMixer::Init();
    }
    void TearDown() override { Loop::Reset(); }
    // Two channels lie side by side, hence twice the rate per second. The constant value 8000
    // makes the loudness easy to recognise in a recording.
    static Sound::Samples Tone(double seconds) { return Sound::Samples(std::size_t(seconds * Sound::rate) * 2, 8000); }
};
} // namespace

TEST_F(SoundTest, SoundsLastTheirLength)
{
    Sound sound(Tone(2));
    EXPECT_DOUBLE_EQ(sound.Length(), 2);
    SoundSource now(sound), later(sound);
    // The first sound covers 0 to 2 seconds and the delayed one 0.5 to 2.5; the checks below look
    // at 1.9, 2.1 and 2.6.
    now.Play(), later.Play(0.5);
    Clock::SetScale(0); // a paused match still sounds
    Loop::RunFor(1.9);
    EXPECT_TRUE(now.IsPlaying() && later.IsPlaying());
    Loop::RunFor(0.2);
    EXPECT_FALSE(now.IsPlaying());
    EXPECT_TRUE(later.IsPlaying());
    Loop::RunFor(0.5);
    EXPECT_FALSE(later.IsPlaying());
}

TEST_F(SoundTest, SourcesLoopPauseAndGoOn)
{
    Sound music(Tone(1));
    SoundSource source(music);
    source.SetLooping(true);
    source.Play();
    // After five and a half rounds of a one-second sound the position is 0.5. The pause keeps it
    // there, however long it lasts.
    Loop::RunFor(5.5);
    EXPECT_TRUE(source.IsPlaying());
    source.Pause();
    source.SetLooping(false);
    Loop::RunFor(5);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    Loop::RunFor(0.4);
    // The position is 0.9 here. Going on for 0.2 passes the end, while a fresh start would still
    // be playing at 0.2.
    source.Play(); // doesn't begin again
    EXPECT_TRUE(source.IsPlaying());
    Loop::RunFor(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    // A copy takes over the sound but not the playing.
    SoundSource copy = source;
    EXPECT_FALSE(copy.IsPlaying());
    EXPECT_EQ(copy.GetSound(), &music);
    source.SetSound(nullptr);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
}

TEST_F(SoundTest, LongFilesAreFetchedWhenPlayed)
{
    // The process id keeps test processes that run at the same time out of each other's files.
    std::string root = testing::TempDir() + "sounds" + std::to_string(getpid());
    std::filesystem::create_directories(root + "/sounds");
    auto write = [&](const char* name, int seconds) {
        SF_INFO facts{0, 22050, 1, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 0, 0};
        SNDFILE* file = sf_open((root + "/sounds/" + name).c_str(), SFM_WRITE, &facts);
        std::vector<float> samples(std::size_t(22050) * seconds);
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = 0.5f * std::sin(float(i) * 0.1f);
        sf_writef_float(file, samples.data(), sf_count_t(samples.size()));
        sf_close(file);
    };
    write("click.ogg", 1);
    write("menu music.ogg", 20);
    Resources::SetRoot(root);

    Sound *click = Library::Get<Sound>("click"), *music = Library::Get<Sound>("menu music");
    ASSERT_TRUE(click && music);
    ASSERT_TRUE(click->Data());
    // One second of mono at 22050 comes out as two channels at the mixer's rate. The tolerances
    // here and below allow for resampling and lossy compression.
    EXPECT_NEAR(double(click->Data()->size()), 2 * Sound::rate, 100);
    EXPECT_NEAR(*std::max_element(click->Data()->begin(), click->Data()->end()), 16384, 600);

    EXPECT_DOUBLE_EQ(music->Length(), 20);
    SoundSource source(*music);
    source.Play();
    auto waitForData = [&] {
        for (int i = 0; i < 60000 && !music->Data(); ++i) {
            // A step of 0 lets the loop do its work without moving the sound's time, so the 19.9
            // seconds below count in full. The sleep gives the fetching real time, for at least a
            // minute before giving up.
            Loop::Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return bool(music->Data());
    };
    EXPECT_TRUE(waitForData());
    Loop::RunFor(19.9);
    EXPECT_TRUE(source.IsPlaying());
    Loop::RunFor(0.2);
    EXPECT_FALSE(source.IsPlaying());
    music->DropData();
    EXPECT_FALSE(music->Data());
    // Nothing is played this time, so asking for the data must be enough to fetch it once more.
    EXPECT_TRUE(waitForData()); // again
    std::filesystem::remove_all(root);
}

TEST_F(SoundTest, ADeviceHearsWhatPlays)
{
    std::string recorded = testing::TempDir() + "heard" + std::to_string(getpid());
    // Both variables must be set before the mixer opens its device.
    setenv("SDL_AUDIODRIVER", "disk", 1); // SDL writes the device's samples to a file
    setenv("SDL_DISKAUDIOFILE", recorded.c_str(), 1);
    Sound sound(Tone(0.1)), other(Tone(0.1));
    ASSERT_TRUE(SoundMixer::Open());
    SoundSource effect(sound), second(other);
    effect.SetVolume(0.5f), second.SetVolume(0.25f);
    effect.Play(), second.Play(0.05);
    for (int i = 0; i < 60000 && (effect.IsPlaying() || second.IsPlaying()); ++i) {
        Loop::Step(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    SoundMixer::Close();
    unsetenv("SDL_AUDIODRIVER");

    std::ifstream file(recorded, std::ios::binary);
    std::map<int, int> heard; // loudness to samples
    // Scaling by 32768 brings the recorded floats back to 16-bit loudness: 8000 at volume 0.5 is
    // 4000, at 0.25 it is 2000, and both together are 6000.
    for (float sample; file.read(reinterpret_cast<char*>(&sample), sizeof sample);)
        ++heard[int(std::lround(sample * 32768))];
    // How long both sound together depends on when the device asked for samples.
    EXPECT_GT(heard[6000], 0);
    // Each source's samples lie partly alone and partly in the mix, so its own loudness plus the
    // shared 6000 must make up its whole length.
    EXPECT_EQ(heard[4000] + heard[6000], 0.1 * Sound::rate * 2);
    EXPECT_EQ(heard[2000] + heard[6000], 0.1 * Sound::rate * 2);
    std::filesystem::remove(recorded);
}
